using BenchmarkDotNet.Running;
BenchmarkSwitcher.FromAssembly(typeof(Bench.CarStepBench).Assembly).Run(args);
return 0;
