/*
 * Describes a coin between coffer and gem; IsStarted parts waiting from flying.
 */
namespace Match3.ECS.Components.Reactions;

[Reactions]
public sealed class CofferDropComponent : IComponent
{
    public IntVector2 SourcePosition;
    public int CoinLives;
    public bool IsStarted;

    public override string ToString() => "CofferDrop";
}
