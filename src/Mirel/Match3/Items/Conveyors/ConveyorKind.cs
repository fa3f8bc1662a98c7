namespace Match3.Elements;

/// <summary>Carries what lies on it one cell on after each move.</summary>
public sealed class ConveyorKind() : GroundKind(BackItemsComponentsLookup.Conveyor)
{
    public override char Sign => '=';

    public override string Tile => "conveyor";

    public override SceneObject? MakeView(BackItemsEntity entity, IMatch3ViewFactory views) => views.GetConveyor();
}
