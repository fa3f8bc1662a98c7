using Match3.ECS;

namespace Match3.Elements;

/// <summary>One cell of a gate. Its keys open it, nothing else touches it.</summary>
public sealed class GateKind() : CoverKind(FrontItemsComponentsLookup.Gates)
{
    public override char Sign => 'g';

    public override Target Target => Target.GATE;

    public override int TargetSlot => FrontItemsComponentsLookup.GateMainPart;

    public override bool CoversItem => true;

    /// <summary>Its cells can hold other covers, so a system of its own frees them.</summary>
    public override bool FreesCells => false;

    public override bool ShieldsCell => true;

    public override int GetDestroyTicks(M3Settings settings) => settings.GateDestroyDurationTicks;

    public override SceneObject? MakeView(FrontItemsEntity entity, IMatch3ViewFactory views) => entity.isGateMainPart ? views.GetGateMain() : views.GetGate();
}
