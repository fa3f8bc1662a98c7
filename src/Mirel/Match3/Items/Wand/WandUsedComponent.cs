/*
 * Requests one wand use; ProcessWandSystem needs a position beside it.
 */
namespace Match3.ECS.Components.Reactions;

[Reactions]
public sealed class WandUsedComponent : IComponent
{
    public override string ToString() => "Wand";
}
