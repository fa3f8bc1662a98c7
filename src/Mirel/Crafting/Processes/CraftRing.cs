namespace Mirel.Crafting;

/// <summary>Shows over an object what it makes: first with the time that is left, then as something to take.</summary>
public sealed class CraftRing(LocationObject obj, CraftProgress craft)
{
    private const string Template = "craft/progress-icon";

    private static readonly Vector3 OverTime = new(0, 128, 0);
    private static readonly Vector3 OverObject = new(0, 52, 0);

    private CraftProgressIcon? _icon;

    /// <summary>What happens in a frame. The bubble with the time takes the ring along, also when it goes.</summary>
    public void Update()
    {
        if ((_icon.Alive() ?? Show()) is { } icon)
            icon.ShowProgress(craft.Percent);
    }

    /// <summary>Something has begun, is ready or was taken.</summary>
    public void Renew()
    {
        Remove();
        if (craft.CraftResult.Length > 0)
            Update();
    }

    public void Remove()
    {
        _icon.Alive()?.Owner.Destroy();
        _icon = null;
    }

    private CraftProgressIcon? Show()
    {
        var time = craft.IsReady ? null : obj.SceneObject?.GetInChildren<TimerBubble>();
        if ((time is null && !craft.IsReady) || (time?.Owner ?? obj.SceneObject) is not { } parent || Assets.Get<CraftProgressIcon>(Template) is not { } template)
            return null;
        _icon = template.Copy(parent);
        _icon.Owner.LocalPosition = time is null ? (obj.Drawable.GetTipOffset() + OverObject) with { Z = ObjectsZSorter.LOCATION_UI_Z } : OverTime;
        (_icon.OnFinishCraft, _icon.OnShowCraftWindow) = (craft.CompleteCraft, craft.ShowProgressWindow);
        _icon.ProgressComplete = craft.IsReady;
        if (JConfigResource.Find(craft.CraftResult)?.Lib?.Icon is { } thing)
            _icon.IconItem = thing;
        return _icon;
    }
}
