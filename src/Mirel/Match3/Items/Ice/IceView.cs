namespace Match3.ECS.View;

/// <summary>The ice around one item: a whole cube, or the half that the first hit leaves.</summary>
public sealed class IceView : LivesView<ItemStatesEntity>
{
    private const string ANIM_BANG = "ice_cube_bang";

    private static readonly string[] ANIM_BLINK = ["ice_half_blik", "ice_cube_blik"];

    /// <summary>Null while it can't glint.</summary>
    public IntVector2? BlinkCell =>
        IsResting && Entity is { hasDestroying: false, isDestroyed: false, hasIced: true } ice
        && Contexts.sharedInstance.items.GetEntitiesWithIced(ice.iced.Id).First is { hasPosition: true } item
            ? item.position.Value
            : null;

    public void MakeBlink()
    {
        if (Lives > 0)
            PlayOnce(ANIM_BLINK[Math.Min(Lives, ANIM_BLINK.Length) - 1]);
    }

    /// <summary>The effect of its last hit takes the place of a half cube.</summary>
    protected override void OnLivesChanged()
    {
        SetIdleState();
        if (Lives > 0)
            PlayOnce(ANIM_BANG, overPicture: true);
    }

    protected override void OnEnabled() => IcesViewController.Instance?.AddToCrowd(this);

    protected override void OnDisabled()
    {
        if (IcesViewController.HasInstance())
            IcesViewController.Instance.RemoveFromCrowd(this);
    }
}
