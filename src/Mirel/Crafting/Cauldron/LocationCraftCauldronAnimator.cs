namespace Mirel.Crafting;

/// <summary>The cauldron that comes for one visit. It takes the place of the one that stands there.</summary>
public sealed class LocationCraftCauldronAnimator : Component
{
    public const string CAULDRON_PREFAB = "GUI/CraftCauldron";
    public const string CAULDRON_ANIM_APPEAR = "in";
    public const string CAULDRON_ANIM_DISAPPEAR = "out";
    public const string CAULDRON_ANIM_BOIL_START = "to_work";
    public const string CAULDRON_ANIM_BOIL_END = "work_finish";

    private const float SoundDelay = 0.8f;
    private const float CraftTime = 2.3f;

    private static readonly Vector3 PlaceAtHolder = new(0, -25, 0);

    private StateAnimator _cauldronAnimator = null!;
    private LocationObject? _holder;
    private Action? _onItemCrafted;

    /// <returns>Null when there is no template for it.</returns>
    public static LocationCraftCauldronAnimator? Create(LocationObject holder)
    {
        string? error = null;
        if (holder.SceneObject is not { } place || !ResourcesFacade.LoadFromResources<SceneObject>(CAULDRON_PREFAB, out var template, ref error))
            return null;
        var cauldron = template.Copy(place);
        cauldron.LocalPosition = PlaceAtHolder;
        if (cauldron.Get<LocationCraftCauldronAnimator>() is { } animator)
        {
            animator._holder = holder;
            return animator;
        }
        cauldron.Destroy();
        return null;
    }

    public void AppearAnimated()
    {
        _holder?.Drawable.TransitAlpha(0, 0);
        _cauldronAnimator.SetTrigger(CAULDRON_ANIM_APPEAR);
        AudioManager.PlaySound(SoundEnum.CauldropOpen);
    }

    public void DisappearAnimated()
    {
        _cauldronAnimator.SetTrigger(CAULDRON_ANIM_DISAPPEAR);
        AudioManager.PlaySound(SoundEnum.CauldronClose);
    }

    /// <param name="onItemCrafted">The thing jumps out now.</param>
    public void CraftAnimated(Action onItemCrafted)
    {
        _onItemCrafted = onItemCrafted;
        _cauldronAnimator.SetTrigger(CAULDRON_ANIM_BOIL_START);
        _cauldronAnimator.SetTrigger(CAULDRON_ANIM_BOIL_END);
        Loom.DelayCall(static () => AudioManager.PlaySound(SoundEnum.CauldronCraft), SoundDelay);
        Loom.DelayCall(() => Once.Tell(ref _onItemCrafted), CraftTime);
    }

    protected override void OnCreated() => _cauldronAnimator = Get<StateAnimator>()!;

    protected override void OnDestroyed()
    {
        if (_holder is { IsDestroyed: false } holder)
            holder.Drawable.TransitAlpha(1, 0);
    }
}
