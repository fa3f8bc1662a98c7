namespace Kernova.UI;

/// <summary>Shows and hides all tip bubbles of a place together; one below an open price gives way to it. It counts as a panel of the main bar.</summary>
public sealed class UITipBubblesController : MBSingleton<UITipBubblesController>, IMainUIPanel
{
    private readonly List<TipBubble> _tipBubbles = [];
    private readonly List<IBubble> _prices = [];

    public string Id => nameof(UITipBubblesController);

    public bool IsBubblesVisible { get; private set; }

    /// <summary>What the avatar thinks of. No price shows behind it, not even one that was tapped.</summary>
    [AlwaysAlive]
    public IBubble? Thought { get => field.Alive(); set; }

    public void InitPanel() => InterfaceNeighbours.Course.StartLoad += Forget;

    public void SetActiveInInterface(bool isNeedShow, UIPanelState state) => SetVisibility(isNeedShow);

    public void RegisterTipBubble(TipBubble bubble) => _tipBubbles.Add(bubble);

    public void UnregisterTipBubble(TipBubble bubble) => _tipBubbles.Remove(bubble);

    public void RegisterPrice(IBubble price) => _prices.Add(price);

    public void UnregisterPrice(IBubble price) => _prices.Remove(price);

    /// <summary>By a price. Of two prices the later one is below.</summary>
    public bool IsCovered(IBubble bubble)
    {
        foreach (var price in _prices)
        {
            if (price == bubble)
                return false;
            if (price.Place.Overlaps(bubble.Place))
                return true;
        }
        return false;
    }

    /// <summary>Near the edges of the view tips move, too, and may come over each other. By a price, or by a tip that was there before.</summary>
    public bool IsTipCovered(TipBubble tip)
    {
        foreach (var other in _tipBubbles)
        {
            if (other == tip)
                break;
            if (other.NeedsRoom && other.Place.Overlaps(tip.Place))
                return true;
        }
        return IsCovered(tip);
    }

    /// <summary>Where one stands that can be seen, and reaches into this part of the world.</summary>
    public Rect? FindBubble(Rect place) => FindBubble(_prices, place) ?? FindBubble(_tipBubbles, place);

    public void SetVisibility(bool isVisible)
    {
        if (IsBubblesVisible == isVisible)
            return;
        IsBubblesVisible = isVisible;
        foreach (var bubble in _tipBubbles)
            bubble.SetVisibility(isVisible);
    }

    protected override void OnDestroyed() => InterfaceNeighbours.Course.StartLoad -= Forget;

    private static Rect? FindBubble<T>(List<T> bubbles, Rect place) where T : IBubble
    {
        foreach (var bubble in bubbles)
        {
            if (bubble.IsSeen && bubble.Place.Overlaps(place))
                return bubble.Place;
        }
        return null;
    }

    private void Forget(string location)
    {
        _tipBubbles.Clear();
        _prices.Clear();
    }
}
