/*
 * Chooses by the arguments between playing one seeded evening, hunting faults until stopped, and
 * the test runner.
 */
using QVX.Evenings;

return args switch
{
    ["play", var seed, .. var rest] => Worker.Play(int.Parse(seed), rest),
    ["chance"] => Chance.PlayUntilStopped(),
    ["chance", .. var evening] => Worker.Start(["play", .. evening], Console.Out.WriteLine),
    _ => await Xunit.Runner.InProc.SystemConsole.ConsoleRunner.Run(args),
};
