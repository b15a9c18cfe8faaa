/// <summary>
/// Names under which cars, scenes and rims were delivered in the past, for tools that process files of that time.
/// </summary>
public static class AssetsConfig
{
    /// <summary>Cars approved for builds. Two of them are listed twice.</summary>
    public static readonly string[] STOCK_CARS_WHITELIST =
    [
        "godiris_doro", "godiris_gunt", "trodrint_stebrex", "graro_trodrox", "stikrera_zadon", "stikrera_rutruris", "stikrera_drorura",
        "stikrera_gefux", "stikrera_nuva", "nuro_nuzudon", "nuro_mutal_1969", "stotront_pocos_2014", "lugrent_grax", "gruris_tregir",
        "stotront_dabant_1971", "gruris_grurel", "trabrino_kestudon", "zeris_trifix", "dobruro_sinil", "vesiris_stimix", "zeris_luno_1970",
        "zeris_seris_1970", "suta_lerus", "grul_brel", "suta_kritrel", "suta_foris", "cesuno_dusas", "grara_dadon", "rudon_siront", "daro_fustal",
        "fefen_fava", "fefen_bukrent", "fefen_nukux", "fefen_brebrar", "reris_mudrol", "baro_putrudon", "lidodon_ducuno", "trozoris_stodon",
        "guro_bont", "pova_lotint", "stox_brunas", "bodrota_belan_s", "grun_brubrera", "brorir_toris", "gril_nolul", "brorir_brekrux_2011",
        "mibova_fudadon", "cera_krivor", "livan_brura", "livan_gata", "stikrera_kropuno", "dreva_dron", "dreva_zolol", "dreva_brera", "dreva_bebira",
        "briris_bruzun", "trozoris_tastaris_1970", "krovudon_fova_1969", "suta_tita", "stotront_drazata_1970", "poviro_lacaro", "nopir_trata",
        "vava_cufos_1997", "graris_nuris", "cesuno_krel_2000", "mokrent_poris", "drimur_bino_2011", "vesiris_kror", "zeris_badon_2015",
        "zeris_muno_2015", "stotront_tribunt_2014", "stikrera_dopono", "grodon_kipota", "grodon_drira", "kremus_stusteris", "pikrura_dono",
        "moris_feva_2009", "fefen_sugren", "dreva_drux_2017", "ropux_druno", "suta_sodon_2017", "bomos_dubreva", "bomos_kuva", "bomos_fedon",
        "bomos_kibreris", "ropux_setunt", "ropux_brufono_1961", "duta_bruro", "rudon_bisota", "cesuno_gadus", "duno_paro", "duno_miran",
        "fefen_braris", "fefen_roro", "zeris_zazor", "fefen_guva", "fefen_brazul_2013", "grebrero_tira", "gidon_ciris", "livan_madrira", "pova_krer",
        "fono_gruro", "krulis_kridruno", "fefen_nukux_a", "zeris_luno_1970_a", "nuro_mutal_1969_a", "trabrino_kestudon_a", "fefen_lafura_2015",
        "baro_putrudon_a", "brorir_toris_a", "zeris_seris_1970_v", "rusol_tripano", "gruris_pota_2019", "tatadon_trodon", "fudon_vugano",
        "zeris_gira_2018", "fefen_kripus", "zeris_krova", "tatadon_drumita", "nuro_bribova_2018", "tredon_pivex", "tredon_guno", "tredon_puris",
        "tredon_tarun", "stotront_tribunt_2014_a", "reris_sastant", "suta_koro_2019", "dreva_steva_2018", "dreva_trura", "dreva_tidon",
        "briris_sigel", "peseris_norant", "stikrera_bregint", "reris_viris", "suta_vukux_2018", "fastava_drun_1995", "fudon_sobus",
        "kremus_stusteris_v", "pino_sono", "dreva_bira_2019", "stikrera_nofent", "breris_runeno", "gril_rebreris", "tuvero_civa",
        "stikrera_kata_2018", "tuvero_kreciro", "stikrera_drono_2019", "baro_siro", "dreva_drux_2017_a", "dreva_drux_2017_b", "dreva_steva_2018_a",
        "stikrera_kropuno_a", "gril_rebreris_a", "gril_rebreris_b", "cera_grera", "kiluno_costiro", "gidon_vebeta", "soziva_vifura_2018",
        "soziva_stero_2018", "gril_cagriro", "moris_ziris", "cedon_trono", "krovudon_trint_2019", "soziva_tredral", "soziva_levuro_2018",
        "moris_neris_2018", "moris_futa", "zeris_gabix_1970", "zeris_grur_1968", "gril_cagriro", "ropux_ganaro", "voris_vuro", "stikrera_dril",
        "moris_ziris", "zeris_rabriva", "bomos_drugron", "sudon_zuta", "dreva_krebedon_2019", "soziva_zata_2018", "fefen_brazul_2013_k",
        "tredon_pivex_v", "guro_bata", "poviro_zuzaris", "stotront_tradova", "gritrir_taris", "metradon_droris", "suta_drul", "stax_fegrono",
        "stikrera_giris", "reris_tribos", "grara_trax", "satreno_biva", "stikrera_tatrul_2021", "dreva_pibrudon_2020", "dreva_stava_2020",
        "cesuno_mizuro", "dreva_brano", "brova_supodon", "gril_bridon_2021", "bril_kosas", "gruris_riro",
    ];

    /// <summary>
    /// Each of these five names is also in STOCK_CARS_WHITELIST, though in another order, and
    /// nothing in the code enforces that, so a car renamed there must be renamed here too. None of
    /// them has an entry in Liveries, so looking one up in CARS_COLORS with a livery letter
    /// appended finds nothing. The field is readonly but its elements are not: callers share this
    /// one array and should copy it before sorting or editing.
    /// </summary>
    public static readonly string[] STOCK_CARS_FOR_TESTING = ["godiris_doro", "stikrera_kropuno", "brorir_toris", "gril_nolul", "brorir_brekrux_2011"];

    /// <summary>
    /// Five names occur twice: reris_viris_r, gril_cagriro, moris_ziris, zeris_gabix_1970 and
    /// zeris_gabix_1970_r. Apply Distinct before using the names as dictionary keys or counting
    /// cars, because ToDictionary throws on a repeated key. This is not a subset of
    /// STOCK_CARS_WHITELIST either. That list has no name ending in _r, so an exact comparison
    /// finds tuvero_kreciro in both but tuvero_kreciro_r only here. Some cars appear here only with
    /// a suffix: dreva_brano_a is listed, while plain dreva_brano is only in the whitelist.
    /// </summary>
    public static readonly string[] RELEASE_NEW_CARS =
    [
        "reris_viris_r", "dreva_drux_2017_b", "baro_siro_r", "tuvero_kreciro", "tuvero_kreciro_r", "gril_rebreris", "gril_rebreris_r",
        "stikrera_drono_2019", "stikrera_nofent_r", "stikrera_kata_2018", "stikrera_kata_2018_r", "breris_runeno", "tuvero_civa", "reris_viris_r",
        "gidon_vebeta", "cera_grera", "cera_grera_r", "soziva_stero_2018_r", "soziva_stero_2018", "soziva_vifura_2018", "soziva_vifura_2018_r",
        "kiluno_costiro", "gril_rebreris_a", "gril_rebreris_b", "zeris_grur_1968_r", "zeris_gabix_1970", "zeris_gabix_1970_r", "zeris_badon_2015_a",
        "kiluno_costiro_r", "dreva_trura_a", "cedon_trono", "krovudon_trint_2019_r", "moris_futa", "moris_futa_r", "gril_cagriro", "moris_ziris",
        "gril_cagriro", "gril_cagriro_r", "moris_ziris", "soziva_levuro_2018", "soziva_levuro_2018_r", "bomos_drugron", "dreva_krebedon_2019",
        "dreva_krebedon_2019_r", "moris_neris_2018", "moris_neris_2018_r", "soziva_zata_2018", "soziva_zata_2018_r", "fefen_brazul_2013_k",
        "tredon_pivex_v", "soziva_tredral", "zeris_gabix_1970", "zeris_gabix_1970_r", "zeris_grur_1968", "voris_vuro", "voris_vuro_r", "ropux_ganaro",
        "ropux_ganaro_r", "zeris_rabriva", "zeris_rabriva_r", "sudon_zuta", "sudon_zuta_r", "guro_bata", "baro_siro_z", "poviro_zuzaris",
        "livan_brura", "livan_gata", "gidon_ciris", "pova_krer", "pova_krer_r", "gritrir_taris", "livan_madrira", "stotront_tradova",
        "krovudon_trint_2019_h", "metradon_droris", "stax_fegrono", "suta_drul", "duta_bruro_x", "reris_sastant_a", "grara_trax", "grara_trax_r",
        "reris_tribos", "ropux_ganaro_p", "stikrera_giris", "satreno_biva", "satreno_biva_r", "satreno_biva_a", "stikrera_tatrul_2021",
        "stikrera_tatrul_2021_r", "stikrera_drono_2019_l", "stikrera_rutruris_e", "suta_vukux_2018_b", "lidodon_ducuno_a", "dreva_pibrudon_2020",
        "dreva_stava_2020", "cesuno_mizuro", "cesuno_mizuro_r", "dreva_brano_a", "brova_supodon",
    ];

    /// <summary>
    /// Holds more than race tracks: Shop, Garage, Customization and AugmentedReality are scenes
    /// without a time of day. The other 14 names start with Race and form seven pairs that end in
    /// Day and Night. Both names of a pair are written out because nothing derives one from the
    /// other, so a new track with both variants needs two entries. The default string comparison is
    /// case-sensitive, so a lookup must use exactly this spelling.
    /// </summary>
    public static readonly string[] TRACKS_WHITELIST =
    [
        "Shop", "Garage", "Customization", "RaceHarbourDay", "RaceHarbourNight", "RaceDragStripV2Day", "RaceDragStripV2Night", "RaceSaltLakeV2Day",
        "RaceSaltLakeV2Night", "AugmentedReality", "RaceDockDay", "RaceDockNight", "RaceDriftTrack01Day", "RaceDriftTrack01Night",
        "RaceDriftTrack02Day", "RaceDriftTrack02Night", "RaceDriftNorthLapDay", "RaceDriftNorthLapNight",
    ];

    /// <summary>
    /// Expands to 187 names, in the order written. A Row call with a single number takes it as a
    /// count, so Row("disk", 10) yields disk1 to disk10; with several numbers it takes them as the
    /// exact suffixes, so alurim gets 16 names and skips 5 and 6, for example. The underscore in
    /// "axis1_" belongs to the prefix and keeps the running number apart, giving axis1_1 to
    /// axis1_10. Names without a series, race and forge1, stand as plain strings.
    /// </summary>
    public static readonly string[] RIMS_WHITELIST =
    [
        "race", .. Row("alurim", 1, 2, 3, 4, 7, 8, 15, 17, 13, 18, 20, 22, 24, 26, 28, 38), .. Row("disk", 10), .. Row("diskstreet", 30), .. Row("tec", 60),
        .. Row("fse", 15), .. Row("axis1_", 10), .. Row("rondo", 24), .. Row("frgs", 12), "forge1", .. Row("trio", 8),
    ];

    /// <summary>The liveries of each car, one letter for each.</summary>
    private static readonly (string Car, string Letters)[] Liveries =
    [
        ("grebrero_tira", "S"), ("trodrint_stebrex", "BS"), ("graro_trodrox", "BCDEFS"), ("stikrera_bregint", "S"), ("duta_bruro", "ABCDES"),
        ("nuro_nuzudon", "BCDEFS"), ("nuro_mutal_1969", "SABCDEF"), ("stotront_drazata_1970", "BCDEFS"), ("stotront_tribunt_2014", "J"),
        ("zeris_luno_1970", "ABCDEFS"), ("zeris_trifix", "ABCDEFGHIS"), ("zeris_seris_1970", "V"), ("zeris_zazor", "ACDS"), ("suta_foris", "ABCDS"),
        ("suta_sodon_2017", "H"), ("suta_kritrel", "BCDEFS"), ("mibova_fudadon", "BCDES"), ("briris_sigel", "S"), ("duno_paro", "S"),
        ("tredon_guno", "S"), ("tredon_pivex", "S"), ("krulis_kridruno", "ABC"), ("fefen_lafura_2015", "S"), ("fefen_roro", "S"),
        ("cera_krivor", "BCDES"), ("grul_brel", "FG"), ("guro_bont", "ABCD"), ("trozoris_stodon", "BCDEFS"), ("trozoris_tastaris_1970", "BCDEFS"),
        ("krovudon_fova_1969", "BCDES"), ("stox_brunas", "BCDS"), ("grodon_kipota", "ABCDES"), ("grodon_drira", "ABCDES"), ("fono_gruro", "S"),
        ("vesiris_kror", "ABCDES"), ("stikrera_drorura", "H"), ("trabrino_kestudon", "H"), ("reris_sastant", "HFG"), ("gril_cagriro", "A"),
        ("guro_bata", "S"), ("pova_krer", "R"), ("stikrera_giris", "S"),
    ];

    /// <summary>Default colours of each letter, for cars without an entry in <see cref="OwnColors"/>.</summary>
    private static readonly Dictionary<char, string[]> ColorsByLetter = new()
    {
        ['A'] = ["B3141C", "E8E8E8"], ['B'] = ["1F4FA3", "161616"], ['C'] = ["E8E8E8", "B3141C"], ['D'] = ["2B2E33", "D98A00"], ['E'] = ["0E6B4A", "E0D8C0"],
        ['F'] = ["D98A00", "161616"], ['G'] = ["6A6F78", "1F4FA3"], ['H'] = ["F2C500", "161616"], ['I'] = ["5B2A86", "D6D6D6"], ['J'] = ["C24A12", "2B2E33"],
        ['R'] = ["161616", "B3141C"], ['S'] = ["C8CCD2", "2B2E33"], ['V'] = ["1A2238", "C8CCD2"],
    };

    /// <summary>
    /// Keys are the car's name followed directly by its livery letter, in the same case as in
    /// Liveries. An entry replaces both default colours: suta_kritrelB gets 006AD3 and 161616,
    /// while suta_kritrelC falls back to letter C with E8E8E8 and B3141C. A key that matches no
    /// livery is silently ignored, and a repeated key overwrites the earlier one. Digits occur in
    /// both cases, so compare colours without regard to case. This field must stay above
    /// CARS_COLORS: static fields are initialised in textual order, and it would still be null
    /// while that dictionary is built, making the type initializer fail.
    /// </summary>
    private static readonly Dictionary<string, string[]> OwnColors = new()
    {
        ["grebrero_tiraS"] = ["EFF2F6", "3D454F"],
        ["trodrint_stebrexB"] = ["7B7B7B", "9A0000"],
        ["graro_trodroxS"] = ["A600FF", "000000"],
        ["suta_kritrelB"] = ["006AD3", "161616"],
        ["krulis_kridrunoA"] = ["690000", "D6D6D6"],
        ["guro_bataS"] = ["373737", "ba404b"],
        ["stikrera_girisS"] = ["ffffff", "ffffff"],
        ["reris_sastantG"] = ["FFFFFF", "242424"],
    };

    /// <summary>Two colours for a car and the letter of its livery. The last entry only marks the end.</summary>
    public static readonly IReadOnlyDictionary<string, string[]> CARS_COLORS = Liveries
        .SelectMany(static car => car.Letters.Select(letter => (Key: car.Car + letter, Letter: letter)))
        .Select(static livery => KeyValuePair.Create(livery.Key, OwnColors.GetValueOrDefault(livery.Key) ?? ColorsByLetter[livery.Letter]))
        .Append(KeyValuePair.Create("last_CARS_COLORS_Element", (string[])["DONT DELETE!", "DONTDELETE!"]))
        .ToDictionary(StringComparer.Ordinal);

    /// <summary>
    /// Numbers run from 1 to count inclusive; a count of 0 gives an empty array and a negative one
    /// makes Enumerable.Range throw. For a single int, overload resolution prefers this method to
    /// the params one, which would need its expanded form. The inner call does not recurse, because
    /// a collection expression converts to int[] but not to int.
    /// </summary>
    private static string[] Row(string name, int count) => Row(name, [.. Enumerable.Range(1, count)]);
    /// <summary>
    /// Appends each number as it is, without leading zeros, and keeps order and repetitions:
    /// Row("alurim", 17, 13) gives alurim17, then alurim13. Pass at least two numbers or an array,
    /// since a lone int selects the counting overload: Row("alurim", 38) would list alurim1 to
    /// alurim38 instead of only the last.
    /// </summary>
    private static string[] Row(string name, params int[] numbers) => Array.ConvertAll(numbers, number => $"{name}{number}");
}
