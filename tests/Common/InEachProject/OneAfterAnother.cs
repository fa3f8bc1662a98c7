// The game reaches its services through static holders, so the tests of one project run one after another.
[assembly: Parallelization(Mode = ParallelMode.None)]
