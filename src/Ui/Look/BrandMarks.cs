using Vantra;
using Vantra.Ui;

namespace QVX.UI;

/// <summary>Logos of the makers of cars and rims, on the grid of the icons.</summary>
internal static class BrandMarks
{
    [Address("Icons/Brands/aldwyn")] private static Icon Aldwyn => new("aldwyn", "M2.5 7.5c4.2 0 7 2 9.5 7.5 2.5-5.5 5.3-7.5 9.5-7.5M12 15v4.5");
    [Address("Icons/Brands/brannock")] private static Icon Brannock => new("brannock", "M3.5 4.5c.6 5 3.5 6.5 8.5 6.5s7.9-1.5 8.5-6.5M12 11v8.5M8 19.5h8");
    [Address("Icons/Brands/duggan")] private static Icon Duggan => new("duggan", "M5 4.5h14v6H5zM12 10.5v10");
    [Address("Icons/Brands/iskarne")] private static Icon Iskarne => new("iskarne", "M3.5 13.5a8.5 8.5 0 0 1 17 0zM12 13.5v7M12 5V3");
    [Address("Icons/Brands/kettra")] private static Icon Kettra => new("kettra", "M4 4h16v16H4zM9 8v8M15 8l-6 4 6 4");
    [Address("Icons/Brands/korvo")] private static Icon Korvo => new("korvo", "M12 2.5 17 12l-5 9.5L7 12zM7 12h10");
    [Address("Icons/Brands/lorvane")] private static Icon Lorvane => new("lorvane", "M5 4h14v8.5a7 7 0 0 1-14 0zM9.7 4v15M14.3 4v15");
    [Address("Icons/Brands/maravel")] private static Icon Maravel => new("maravel", "M3 9.5c3-4 6-4 9 0s6 4 9 0M3 16.5c3-4 6-4 9 0s6 4 9 0");
    [Address("Icons/Brands/mizara")] private static Icon Mizara => new("mizara", "M4.5 19.5v-15h15M9.5 19.5v-10h10M14.5 19.5v-5h5");
    [Address("Icons/Brands/obrecht")] private static Icon Obrecht => new("obrecht", "M8.5 3.5h7l5 5v7l-5 5h-7l-5-5v-7zM8.5 12h7");
    [Address("Icons/Brands/ohmera")] private static Icon Ohmera => new("ohmera", "M4.5 19.5H9v-2.2a7 7 0 1 1 6 0v2.2h4.5");
    [Address("Icons/Brands/ostrel")] private static Icon Ostrel => new("ostrel", "M4 4.5 12 9l8-4.5-2.5 9.5-5.5 6-5.5-6z");
    [Address("Icons/Brands/pomlo")] private static Icon Pomlo => new("pomlo", "M5 19C5 9.5 10.5 4.5 19.5 4.5 19.5 13.5 14.5 19 5 19zM5 19l8-8");
    [Address("Icons/Brands/ravnik")] private static Icon Ravnik => new("ravnik", "M2.5 18.5 9 6l4.2 8 2.3-4 6 8.5z");
    [Address("Icons/Brands/selvane")] private static Icon Selvane => new("selvane", "M4.5 15.5a7.5 7.5 0 0 1 15 0M2.5 19.5h19M12 4.5v-2M5 7 3.6 5.6M19 7l1.4-1.4");
    [Address("Icons/Brands/stallard")] private static Icon Stallard => new("stallard", "M3 7.5h18V12l-3 4.5-3-4.5-3 4.5L9 12l-3 4.5L3 12z");
    [Address("Icons/Brands/tessik")] private static Icon Tessik => new("tessik", "M12 3l8 4.5v9L12 21l-8-4.5v-9zM12 7.5v9M8.3 9.7v4.6M15.7 9.7v4.6");
    [Address("Icons/Brands/velletto")] private static Icon Velletto => new("velletto", "M3.5 4.5 12 20l8.5-15.5M8.5 4.5 12 11l3.5-6.5");
    [Address("Icons/Brands/xarion")] private static Icon Xarion => new("xarion", "M20.5 12a8.5 8.5 0 1 1-17 0 8.5 8.5 0 0 1 17 0zM8.5 8.5l7 7M15.5 8.5l-7 7");

    [Address("Icons/Brands/ceyra")] private static Icon Ceyra => new("ceyra", "M12 3l2.4 6.6L21 12l-6.6 2.4L12 21l-2.4-6.6L3 12l6.6-2.4z");
    [Address("Icons/Brands/halvek")] private static Icon Halvek => new("halvek", "M20.5 12a8.5 8.5 0 1 1-17 0 8.5 8.5 0 0 1 17 0zM8.5 4.5v15M15.5 4.5v15M8.5 12h7");
    [Address("Icons/Brands/torrin")] private static Icon Torrin => new("torrin", "M4 11.5a8 8 0 0 1 16 0zM8.5 11.5v8M15.5 11.5v8M6 19.5h12");
}
