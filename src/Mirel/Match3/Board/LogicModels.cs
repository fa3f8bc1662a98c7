using Match3.ECS;
using Match3.ECS.Spawn;

namespace Match3.Infrastructure.Logic;

/// <summary>What the systems of one run share.</summary>
public sealed partial class LogicModels
{
    public IRandomProvider Random = null!;
    public PortalsModel Portals = null!;
    public FallingModel Falling = null!;
    public RandomGemSpawner GemSpawner = null!;
    public RandomGateKeySpawner GateKeySpawner = null!;
    public M3Settings Settings = null!;

    // What the rules ask of the views. These stay silent in runs without a window.
    public IImpulseCollector ImpulseCollector = new SilentImpulses();
    public IViewStore ViewFactory = new NoViews();
    public IReadOnlyList<IElementBordersBuilder> ElementBorders = [];
    public RocketFlyEffect RocketEffects = new();
}
