using System.Globalization;
using QVX.SerializationData.Balance.Impl;
using SerializationData.Balance.Impl.Campaign;

namespace QVX.Careers;

/// <summary>One row for each kind of player, with medians unless stated otherwise.</summary>
internal sealed class CareerTable(string[] classes)
{
    public void Write(TextWriter output, IReadOnlyList<(PlayerType Person, CareerStatistics[] Diaries)> careers)
    {
        output.WriteLine($"| | hours {string.Join(", ", classes)} | all | days, empty ones | waits, minutes a class | lost | races without anything new: median, 9 of 10 | with looks |");
        output.WriteLine("|---|---|---|---|---|---|---|---|");
        foreach (var (person, diaries) in careers) output.WriteLine(Line(person, diaries));

        output.WriteLine();
        foreach (var (person, diaries) in careers)
        {
            output.WriteLine($"{person.Name}, {person.RacesADay} a day: coins at the end of a class {Each(diaries, (diary, i) => (double)diary.Coins[i], "N0")}; "
                + $"gems {Each(diaries, (diary, i) => (double)diary.Gems[i], "N0")}; "
                + $"races, and lost, in the campaign {Mode(RaceMode.Campaign)}, divisions {Mode(RaceMode.Divisions)}, duels {Mode(RaceMode.PvP)}; first lost race {Rows(diaries, diary => diary.FirstLoss.Race)}, after {Median(diaries, diary => diary.FirstLoss.Time.TotalMinutes):0.0} min; longest wait {diaries.Max(diary => diary.LongestWait).TotalSeconds:0} s; longest before a rival {GetHardestRivals(diaries)}; at midnight {diaries.Count(diary => diary.HasReachedTheEnd)} of {diaries.Length}");

            string Mode(RaceMode mode) => string.Create(CultureInfo.InvariantCulture,
                $"{Median(diaries, diary => diary.Get(mode).Races):0} ({Median(diaries, diary => (double)diary.Get(mode).Lost / Math.Max(1, diary.Get(mode).Races)):0 %})");
        }
    }

    /// <summary>Writes the minutes needed to beat each rival of a chapter: the average, and what nine of ten players need at most.</summary>
    public static void WriteTimesBeforeRivals(TextWriter output, IReadOnlyList<(PlayerType Person, CareerStatistics[] Diaries)> careers)
    {
        var kinds = careers.GroupBy(career => career.Person.Name, (name, same) => (Name: name, Steps: same.SelectMany(career => career.Diaries).SelectMany(diary => diary.TimesBeforeRivals).ToArray())).ToArray();
        output.WriteLine();
        output.WriteLine($"| minutes before each rival, on average and for 9 of 10 | {string.Join(" | ", kinds.Select(kind => kind.Name))} |");
        output.WriteLine($"|---|{string.Concat(kinds.Select(_ => "---|"))}");
        foreach (var chapter in kinds[0].Steps.Select(step => step.Race.CampaignChapter).Distinct())
            output.WriteLine($"| {chapter.Name} | {string.Join(" | ", kinds.Select(kind => Minutes(kind.Steps.Where(step => step.Race.CampaignChapter == chapter))))} |");

        static string Minutes(IEnumerable<(CampaignRaceBalance Race, TimeSpan Time)> steps)
        {
            return string.Join(' ', steps.GroupBy(step => step.Race, step => step.Time.TotalMinutes).Select(times =>
                string.Create(CultureInfo.InvariantCulture, $"{times.Average():0}/{times.Order().ElementAt((int)(.9 * (times.Count() - 1))):0}")));
        }
    }

    /// <summary>Writes the coins earned per hour. A strategy that earns more than twice as much as normal play would be an exploit.</summary>
    public void WriteEarnings(TextWriter output, IReadOnlyList<(PlayerType Person, Strategy Way, int Place, double Earned)> sessions)
    {
        output.WriteLine();
        output.WriteLine("| coins an hour | " + string.Join(" | ", sessions.Select(session => classes[session.Place]).Distinct()) + " |");
        output.WriteLine("|---|---|---|---|");
        foreach (var line in sessions.GroupBy(session => (session.Person, session.Way)))
            output.WriteLine($"| {line.Key.Person.Name}, {line.Key.Way} | " + string.Join(" | ", line.GroupBy(session => session.Place).Select(place =>
            {
                var honest = sessions.Where(other => other.Person == line.Key.Person && other.Way == Strategy.Honest && other.Place == place.Key).Average(other => other.Earned);
                var earned = place.Average(session => session.Earned);
                return string.Create(CultureInfo.InvariantCulture, $"{earned:N0}, {earned / honest:0.0} times");
            })) + " |");
    }

    /// <summary>Returns the rivals that take longest to beat, averaged over all players.</summary>
    private static string GetHardestRivals(CareerStatistics[] diaries) => string.Join(", ", diaries.SelectMany(diary => diary.TimesBeforeRivals).GroupBy(step => step.Race)
        .Select(steps => (Race: steps.Key.Name, Minutes: steps.Average(step => step.Time.TotalMinutes))).OrderByDescending(wall => wall.Minutes).Take(3)
        .Select(wall => string.Create(CultureInfo.InvariantCulture, $"{wall.Race} {wall.Minutes:0} min")));

    private string Line(PlayerType person, CareerStatistics[] diaries)
    {
        var waits = classes.Select((_, i) => Median(diaries, diary => diary.Waited[i].TotalMinutes)).ToArray();
        return string.Create(CultureInfo.InvariantCulture, $"| {person.Name}, {person.RacesADay} a day | {Each(diaries, (diary, i) => diary.Played[i].TotalHours, "0.0")} | "
            + $"{Median(diaries, diary => diary.Played.Sum(time => time.TotalHours)):0} h | {Median(diaries, diary => diary.Days):0}, {Median(diaries, diary => (double)diary.EmptyDays / diary.Days):0 %} | {waits.Min():0} to {waits.Max():0} | "
            + $"{Median(diaries, diary => diary.Lost):0 %} | {Rows(diaries, diary => diary.LongestWithoutProgress)} | {Rows(diaries, diary => diary.LongestWithoutProgressOrLook)} |");
    }

    private string Each(CareerStatistics[] diaries, Func<CareerStatistics, int, double> get, string format) =>
        string.Join(' ', classes.Select((_, i) => Median(diaries, diary => get(diary, i)).ToString(format, CultureInfo.InvariantCulture)));

    private static string Rows(CareerStatistics[] diaries, Func<CareerStatistics, double> get) => $"{Median(diaries, get):0}, {Share(diaries, get, .9):0}";

    private static double Median(CareerStatistics[] diaries, Func<CareerStatistics, double> get) => Share(diaries, get, .5);

    private static double Share(CareerStatistics[] diaries, Func<CareerStatistics, double> get, double share) => diaries.Select(get).Order().ElementAt((int)Math.Round(share * (diaries.Length - 1)));
}
