using Pictures;
using QVX;
using QVX.Presentation;
using Vantra;

const string usage = """
    Renders pictures that the game loads from content/: cars, car parts, places of the campaign, workshops of clubs, and tickets.
    Run it from the root of the repository after a change that is visible on them, and check the result in Gallery/CarCards.

        Pictures                       all pictures
        Pictures kettra_boxen          only those with this in their names: the car and its parts
        Pictures Campaign/D Rims       several such names
        Pictures icon                  the icon of the program for all desktops
    """;

if (args is ["--help"])
{
    Console.WriteLine(usage);
    return 0;
}
if (!Directory.Exists("content/cars") || args.Any(arg => arg.StartsWith('-')))
{
    Console.Error.WriteLine(usage);
    return 2;
}

if (args is ["icon"])
{
    ProgramIconFiles.Save();
    return 0;
}

GameApp.Register();
var cars = Directory.GetFiles("content/cars", "*.json").Select(file => "Icons/Cars/" + Path.GetFileNameWithoutExtension(file)).Order(StringComparer.Ordinal);
var parts = PartPictureList.All();
var houses = WorkshopPictures.Names.ToDictionary(name => "Icons/Offers/workshop-" + name);
var tickets = TicketPictures.Names.ToDictionary(name => "Icons/Offers/" + name);
string[] all = [.. cars, .. parts.Keys, .. houses.Keys, .. tickets.Keys, .. Catalogue.Entries.Select(entry => entry.Address).Where(Place.IsPictureScene).Select(Place.PictureOf)];
if (Array.Find(args, part => !Array.Exists(all, picture => picture.Contains(part))) is { } unknown)
{
    Console.Error.WriteLine($"There is no picture with \"{unknown}\" in its name.");
    return 2;
}
var wanted = Array.FindAll(all, picture => args is [] || Array.Exists(args, picture.Contains));

foreach (var house in wanted.Where(houses.ContainsKey)) PictureFile.Save(house, WorkshopPictures.Draw(houses[house]));
foreach (var ticket in wanted.Where(tickets.ContainsKey)) PictureFile.Save(ticket, TicketPictures.Draw(tickets[ticket]));
foreach (var place in wanted.Except(cars).Except(parts.Keys).Except(houses.Keys).Except(tickets.Keys)) PictureFile.Save(place, Place.Take(place));
using var host = new GameHost(GameApp.Title, 64, 64, offscreen: true);
CarSource.KeepFullDetail();
using (var portrait = new CarPictureRenderer())
    foreach (var car in wanted.Intersect(cars)) PictureFile.Save(car, portrait.Render(Path.GetFileName(car)));
using (var portrait = new PartPictureRenderer())
    foreach (var part in wanted.Where(parts.ContainsKey)) PictureFile.Save(part, parts[part](portrait));
return 0;
