using Match3.ECS;

namespace Match3.Infrastructure.Logic;

public sealed partial class LogicModels
{
    // What the views of one run share. Runs without a window leave these empty.
    public M3ViewPrefabs ViewPrefabs = null!;
    public M3ViewHabits ViewHabits = null!;
    public IFallingMover FallMover = null!;
    public IRegularMover RegularMover = null!;
    public IStretchAnimator ScaleAnimator = null!;
    public IElementBordersBuilder AmberBorders = null!, DarknessBorders = null!, SludgeBorders = null!, ImprovedSludgeBorders = null!;
    public GatesBordersBuilders GatesBorders = null!;
}
