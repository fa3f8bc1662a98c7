namespace Match3.ECS.View;

/// <summary>Crossed chains lose one of the two to each hit.</summary>
public sealed class ChainsView : LivesView<FrontItemsEntity>
{
    private static readonly string[] BreakAnimationByLives = ["chain_1_remove", "chain_2_remove"];

    /// <summary>More lives look like the most that can be drawn.</summary>
    public override void ConnectEntity(IEntity entity)
    {
        base.ConnectEntity(entity);
        if (Lives > PicturesCount)
            Log.Error("Use chains view with lives without sprite");
    }

    protected override void OnLivesChanged() => PlayOnce(BreakAnimationByLives[Math.Clamp(Lives, 0, 1)]);
}
