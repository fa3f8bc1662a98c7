namespace UI.Custom;

/// <summary>Wishes for a width that goes with its height, or the other way round: the one that is set, as least or preferred size.</summary>
public sealed class ExtendedLayoutElement : LayoutElement
{
    /// <summary>Without one it is that of the picture on its object.</summary>
    [Authored] private float? _ratio;

    protected override void OnEnabled()
    {
        Owner.Area!.SizeChanged += Resize;
        Resize();
    }

    protected override void OnDisabled() => Owner.Area!.SizeChanged -= Resize;

    private void Resize()
    {
        var size = Owner.Area!.Size;
        float ratio = _ratio ?? (Get<Image>()?.ActiveSprite is { } sprite ? sprite.Size.X / sprite.Size.Y : 1);
        if (size.X <= 0 || size.Y <= 0)
            return;
        if (MinWidth > -1)
            MinWidth = size.Y * ratio;
        else if (MinHeight > -1)
            MinHeight = size.X / ratio;
        if (PreferredWidth > -1)
            PreferredWidth = size.Y * ratio;
        else if (PreferredHeight > -1)
            PreferredHeight = size.X / ratio;
    }
}
