using Bench;
using BenchmarkDotNet.Running;

BenchmarkSwitcher.FromAssembly(typeof(EngineBench).Assembly).Run(args);
return 0;
