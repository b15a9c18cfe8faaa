using QVX.Simulation;

// To learn how the simulator works, read Invariants, SimulationRun, PlayerAction, Player, FaultInjector and SimulatedWorld, then one
// class in Actions. Checks contains the checks behind the invariants, Screens plays the real user interface, and Runner starts runs
// and shrinks failures to the steps that cause them.
return args switch
{
    ["play", var seed, .. var rest] => Worker.Play(int.Parse(seed), rest),
    ["chance"] => Fuzzer.RunUntilStopped(),
    ["chance", .. var run] => Worker.Start(["play", .. run], Console.Out.WriteLine),
    _ => await Xunit.Runner.InProc.SystemConsole.ConsoleRunner.Run(args),
};
