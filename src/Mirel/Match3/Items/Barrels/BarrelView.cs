namespace Match3.ECS.View;

/// <summary>Each hit knocks a ring off it, the last one the staves.</summary>
public sealed class BarrelView : LivesView<ItemsEntity>
{
    private static readonly string[] ANIM_BANG = ["blank_bang", "ring_1_bang", "ring_2_bang", "ring_3_bang"];

    protected override void OnLivesChanged() => PlayOnce(ANIM_BANG[Math.Max(Lives, 0)]);
}
