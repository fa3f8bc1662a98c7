/*
 * Scales icons up from zero, each starting a little after the one before. Init collects the layout
 * rows and Animate starts the run; each icon then goes through Grow, OnItemAppeared and Tell,
 * which raises the event and counts the icon in the base class. Clear gives the rows back to the
 * layout and resets the delay of the notices.
 */
namespace Kernova.UI;

/// <summary>Lets each icon grow from nothing.</summary>
public sealed class AppearWithTweenEffectAnimator : AbstractAppearAnimator
{
    [Authored] private Ease _appearTween = Ease.OutElastic;
    [Authored] private float _appearTime = 1;

    /// <summary>Seconds from icon to icon; a negative value takes that of the settings.</summary>
    [Authored] private float _appearInterval = 0.1f;

    /// <summary>Seconds between the notices that an icon is there.</summary>
    [Authored] private float _readyInterval;

    /// <summary>The rows keep their look while icons leave them.</summary>
    [Authored] private bool _preventOffsetOnDetach = true;

    /// <summary>
    /// Grows by _readyInterval with each icon. At 0.2, the first three notices come 0, 0.2 and 0.4
    /// seconds after their own icons have appeared.
    /// </summary>
    private float _readyDelay;
    private List<LayoutGroup> _rowlayouts = [];

    /// <summary>An icon is there. Listeners are forgotten once all are.</summary>
    public event Action<IAppearingItem>? ItemAppeared;

    public override void Init(IReadOnlyList<IAppearingItem>? rewardItems)
    {
        if (_preventOffsetOnDetach)
            _rowlayouts = Owner.GetAllInChildren<LayoutGroup>();
        base.Init(rewardItems);
    }

    public override void Animate(Action? finishAction)
    {
        if (_preventOffsetOnDetach)
            Loom.CallInNextFrame(PreventOffsetOnObjectDetach);
        base.Animate(finishAction);
    }

    public override void Clear()
    {
        base.Clear();
        foreach (var row in _rowlayouts)
        {
            row.Alive()?.Get<LayoutElement>()?.Ignore = false;
        }
        _rowlayouts = [];
        _readyDelay = 0;
    }

    protected override void ShowOneByOne()
    {
        float interval = _appearInterval >= 0 ? _appearInterval : AnimationsModel.Instance.GetReceiveInterval();
        // A copy, so the run does not depend on the caller's list staying unchanged.
        var items = RewardItems.ToArray();
        // All icons shrink before the first one grows, so those still waiting are not seen at full
        // size. With an interval of 0.1 the third starts after 0.2 seconds.
        foreach (var item in items)
        {
            if (item.IsAlive())
                item.Owner.LocalScale = Vector3.Zero;
        }
        for (int i = 0; i < items.Length; i++)
            Game.Current.Routines.Start(Grow(items[i], interval * i));
    }

    protected override void OnItemAppeared(IAppearingItem item)
    {
        Loom.DelayCall(() => Tell(item), _readyDelay);
        _readyDelay += Math.Max(0, _readyInterval);
    }

    protected override void OnAllReady()
    {
        // Emptied before the finish action runs, so listeners added there for a next run are kept.
        ItemAppeared = null;
        base.OnAllReady();
    }

    private IEnumerator<Wait> Grow(IAppearingItem item, float delay)
    {
        if (delay > 0)
            yield return Wait.RealSeconds(delay);
        // Checked again after the wait, as either may be gone by then. A lost icon skips the
        // growing but is still reported, or the count would never be full.
        if (!IsDestroyed && item.IsAlive())
            yield return Tween.Scale(item.Owner, 1, _appearTime).Ease(_appearTween).InRealTime();
        if (!IsDestroyed)
            OnItemAppeared(item);
    }

    private void Tell(IAppearingItem item)
    {
        if (item.IsAlive())
            ItemAppeared?.Invoke(item);
        OnResourceReady();
    }

    private void PreventOffsetOnObjectDetach()
    {
        foreach (var row in _rowlayouts)
        {
            if (!row.IsAlive())
                continue;
            // Makes sure that the row has an element of its own to ignore, which Clear later
            // switches back.
            row.Owner.GetOrAdd<LayoutElement>();
            foreach (var element in row.Owner.GetAllInChildren<LayoutElement>())
                element.Ignore = true;
        }
    }
}
