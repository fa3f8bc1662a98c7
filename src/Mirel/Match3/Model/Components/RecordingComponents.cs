using Match3.ECS.Components.Reactions;

namespace Match3.ECS.Components.Recording;

/// <summary>A booster that the player got during the level, from a spell or with more moves.</summary>
[Recording]
public sealed class RecordBoosterComponent : IComponent
{
    public BoosterType Type;
    public bool AllowBoosterSpawnPoints;

    public override string ToString() => $"Booster'{Type}";
}

[Recording]
public sealed class RecordDeselectComponent : IComponent
{
    public override string ToString() => "Deselect";
}

[Recording]
public sealed class RecordDevToolComponent : IComponent
{
    public DevBoardAction action;

    public override string ToString() => $"DevTool'{action}";
}

[Recording]
public sealed class RecordGameplayStartedComponent : IComponent
{
    public override string ToString() => "GameplayStarted";
}

/// <summary>Moves that the player got during the level.</summary>
[Recording]
public sealed class RecordMovesComponent : IComponent
{
    public int Count;

    public override string ToString() => $"Moves'{Count}";
}

[Recording]
public sealed class RecordReplayComponent : IComponent
{
    public override string ToString() => "RecReplay";
}

[Recording, Unique]
public sealed class RecordStateComponent : IComponent
{
    public int RandomSeed;
    public StartBoosters? startBoosters;

    public override string ToString() => $"RecordState [random: {RandomSeed}]";
}

[Recording]
public sealed class RecordSwapComponent : IComponent
{
    public IntVector2 To;

    public override string ToString() => $"Swap'{To}";
}

[Recording]
public sealed class RecordTickComponent : IComponent
{
    public long Value;

    public override string ToString() => $"Tick'{Value}";
}

[Recording]
public sealed class RecordWandComponent : IComponent
{
    public override string ToString() => "Wand";
}
