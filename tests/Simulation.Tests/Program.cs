using QVX.Simulation;

// To know the simulator, read Promises, Evening, Deed, Player, Harm and Town; then one family of Deeds. Looks tell how a promise is
// looked at, Screens play the real pages, Runs start evenings and shorten what they have found.
return args switch
{
    ["play", var seed, .. var rest] => Worker.Play(int.Parse(seed), rest),
    ["chance"] => Chance.PlayUntilStopped(),
    ["chance", .. var run] => Worker.Start(["play", .. run], Console.Out.WriteLine),
    _ => await Xunit.Runner.InProc.SystemConsole.ConsoleRunner.Run(args),
};
