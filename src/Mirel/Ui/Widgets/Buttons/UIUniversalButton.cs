/*
 * Shares the button's width between a caption and a price. SetText gives it all to the caption and
 * hides the price; SetIconAndCount brings the price in, beside the caption or alone.
 */
namespace Kernova.UI;

/// <summary>A caption, a price, or both side by side.</summary>
public sealed class UIUniversalButton : UIAbstractButton
{
    /// <summary>
    /// Used without a null check, and not looked for below the button, so the template has to name
    /// it.
    /// </summary>
    [Authored] private Text _text;
    [Authored] private Text? _iconAndCount;

    [AlwaysAlive]
    protected override Text? Caption => _text.Alive();

    public override void InitWith(Action? action, string caption)
    {
        base.InitWith(action, caption);
        // LayOut may have switched the caption off for a price alone.
        _text.Owner.Active = true;
    }

    /// <summary>The caption alone.</summary>
    public override void SetText(string text)
    {
        Spread(_text, 0.1f, 0.9f);
        _text.Value = text;
        _iconAndCount.Alive()?.Owner.Active = false;
    }

    public override void SetIconAndCount(int count, bool withDescription, int iconIndex)
    {
        if (_iconAndCount.Alive() is not { } price)
            return;
        // The split is made only when the price comes in. To change withDescription later, call
        // SetText first, which hides the price.
        if (!price.Owner.Active)
            LayOut(price, withDescription);
        SetMargin(price, count);
        price.Value = $"<sprite={iconIndex}> {PriceText.Of(count)}";
    }

    public override void SetFontColor(Color color)
    {
        base.SetFontColor(color);
        // The price fades together with the caption when Interactable changes.
        _iconAndCount.Alive()?.Color = color;
    }

    private void LayOut(Text price, bool withDescription)
    {
        if (withDescription)
            Spread(_text, 0.1f, 0.53f);
        _text.Owner.Active = withDescription;
        Spread(price, withDescription ? 0.53f : 0.25f, withDescription ? 0.9f : 0.75f);
        price.Owner.Active = true;
    }

    /// <summary>Short numbers stand nearer to the caption.</summary>
    private static void SetMargin(Text price, int count)
    {
        var area = price.Owner.Area!;
        area.OffsetMin = area.OffsetMin with { X = 0 };
        // A negative value draws the right edge inwards: 7 gives -10, 42 gives -5, and 100 gives
        // 0.
        area.OffsetMax = area.OffsetMax with { X = count < 10 ? -10 : count < 100 ? -5 : 0 };
    }

    /// <summary>From side to side, in shares of the button's width.</summary>
    private static void Spread(Text text, float left, float right)
    {
        var area = text.Owner.Area!;
        area.Anchors = new Anchors(area.Anchors.Min with { X = left }, area.Anchors.Max with { X = right });
    }
}
