using Match3.ECS.RelationSorter;

namespace Match3.Infrastructure.Logic;

/// <summary>Board creation and initial state.</summary>
public sealed class InitSequence : SortSequence<ISystem>;

/// <summary>Player input and the tick counter.</summary>
public sealed class InputSequence : SortSequence<ISystem>;

/// <summary>Time-driven processes, swaps, boosters, spawning, falling, matching, hits.</summary>
public sealed class MainProcessesSequence : SortSequence<ISystem>;

/// <summary>Reactions to the main processes.</summary>
public sealed class MainReactionsSequence : SortSequence<ISystem>;

/// <summary>Element mechanics and booster bursts.</summary>
public sealed class ItemsMechanicsBatch : SortBatch<ISystem>;

public sealed class AmethystMechanicSequence : SortSequence<ISystem>;

public sealed class MrSludgerMechanicSequence : SortSequence<ISystem>;

public sealed class CauldronMechanicSequence : SortSequence<ISystem>;

public sealed class StoningEyeMechanicSequence : SortSequence<ISystem>;

/// <summary>Targets, coins, moves, game completion.</summary>
public sealed class StateSequence : SortSequence<ISystem>;

/// <summary>What is played after a win.</summary>
public sealed class BonusTimeBatch : SortBatch<ISystem>;

/// <summary>What shows the board's state.</summary>
public sealed class ViewBatch : SortBatch<ISystem>;

/// <summary>End-of-tick clean-up and notices.</summary>
public sealed class FinalizersSequence : SortSequence<ISystem>;
