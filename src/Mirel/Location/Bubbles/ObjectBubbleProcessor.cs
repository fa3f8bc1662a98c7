using Mirel.Location.Config;
using Setups = UI.Setup.Bubbles;

namespace Mirel.Location;

/// <summary>
/// The bubble over one object: what its next use costs, how long it is busy, or what can be had there. A price is not always
/// open. It opens while the avatar stands near, after a tap, or with the main bar.
/// </summary>
public sealed class ObjectBubbleProcessor
{
    private static readonly Vector3 LackOffset = new(15, -10, -500);

    private readonly LocationObject _object;
    private IBubble? _bubble;
    private int _energyCost;
    private bool _isExpandable;
    private bool _isExpanded;
    private bool _isHudVisible;
    private bool _isAvatarNear;

    public ObjectBubbleProcessor(LocationObject obj)
    {
        _object = obj;
        PanelsVisiblityManager.Instance.OnActivityChange += TrySetExpandByHud;
    }

    /// <summary>A tap opens the price before the next one pays it.</summary>
    public bool NeedExpandingForInteraction => _isExpandable && (!_isExpanded || _bubble is EnergyBubble { IsCovered: true });

    /// <summary>The player has tapped the object.</summary>
    public bool IsTouchFocused { get; private set; }

    public bool IsShown => _bubble.IsAlive();

    public bool IsSeen => _bubble.Alive() is { IsSeen: true };

    /// <summary>Where a sign or a countdown stands in the world, as long as no edge of the view moves it.</summary>
    public Rect? SignPlace => _bubble is TipBubble or TimerBubble ? _bubble.Alive()?.OwnPlace : null;

    /// <summary>The same of an open price.</summary>
    public Rect? PricePlace => _bubble is EnergyBubble ? _bubble.Alive()?.OwnPlace : null;

    public bool HaveTipicon => TipToken is { HasIcon: true };

    /// <summary>The price is open whenever the main bar shows.</summary>
    public bool NeedExpandWithHud => TipToken is { Visible: TipiconVisibility.shown };

    private TokenStateTipicon? TipToken => _object.State.TipIcon;

    /// <summary>The object has entered a state, or something that takes time has begun or ended there.</summary>
    public void ShowByState()
    {
        RemoveBubble();
        _energyCost = _object.State.GetInteractionEnergyCost;
        if (_energyCost != 0 || _object.State.Materials.Count > 0)
        {
            _isExpandable = true;
            if (NeedExpandWithHud && _isHudVisible)
                TryExpand();
        }
        else if (GetTipEndTime() is { } end)
        {
            Show(Setups.TimerBubble.Create(end, GetTipPos()));
        }
        else if (TipToken is { HasIcon: true, Id.Length: > 0 } tip)
        {
            var session = MultitaskSessions.Instance.GetSession(_object);
            Show(Setups.TipBubble.Create(GetTipPos(), tip, tip.Label, session?.TotalStages ?? 0, session?.Stage ?? 0, tip.Background));
            ObjectsZSorter.Instance.TargetSortByDepth(_object);
        }
    }

    public bool TryExpandByTouch()
    {
        IsTouchFocused = _isExpandable;
        LocationNeighbours.Energy.Update();
        return TryExpand();
    }

    /// <summary>Also closes what the last tap has opened without a focus.</summary>
    public void RemoveTouchFocus()
    {
        if (IsTouchFocused)
            LocationNeighbours.Energy.Update();
        IsTouchFocused = false;
        TryCollapse();
    }

    public void SetExpandByAvatar(bool needExpand) => SetReason(ref _isAvatarNear, needExpand);

    /// <summary>Paying must not make the price look too high.</summary>
    public void HoldForInteraction()
    {
        if (_isExpanded && _bubble is EnergyBubble energy && energy.IsAlive())
            energy.HoldViewForInteraction();
    }

    public void ShowIngredientsLack(JConfigRecipe recipe)
    {
        if (_isExpanded && _bubble is IngredientsLackBubble shown && shown.IsAlive())
        {
            shown.HoldForRecipe(recipe);
            return;
        }
        RemoveBubble();
        var place = _object.SceneObject?.Position ?? Vector3.Zero;
        Show(Setups.IngredientsLackBubble.Create(_object.GetBubblePosition() with { Z = place.Z } - place + LackOffset, recipe));
        _isExpanded = true;
    }

    /// <summary>From the object's place.</summary>
    public Vector3 GetTipPos() =>
        (TipToken is { HasPosition: true } tip ? tip.Position : _object.Drawable.GetTipOffset()) with { Z = ObjectsZSorter.LOCATION_UI_Z };

    /// <summary>When the object is done with what it does, in Unix seconds.</summary>
    public int? GetTipEndTime() => LocationNeighbours.Crafting.GetCraftOrRepairEndTime(_object) ?? _object.TimerProcessor.GetDisplayedEndTime();

    public float? GetShadowHeight() => _bubble.Alive()?.GetShadowHeight();

    public void RemoveBubble()
    {
        _bubble.Alive()?.Destroy();
        (_bubble, _isExpandable, _isExpanded, _isAvatarNear, IsTouchFocused) = (null, false, false, false, false);
    }

    public void Clean()
    {
        PanelsVisiblityManager.Instance.OnActivityChange -= TrySetExpandByHud;
        RemoveBubble();
    }

    public override string ToString() => (_bubble.Alive()?.GetType().Name ?? "null")
        + (_energyCost > 0 ? $", energy: {_energyCost}" : "")
        + (_isExpandable ? ", expandable" : "")
        + (_isExpanded ? ", expanded" : "")
        + (_isAvatarNear ? ", by avatar" : "")
        + (IsTouchFocused ? ", by touch" : "")
        + (_object.Location.Avatar.GetAvatarObject() is { } avatar && LocationNeighbours.Energy is RevealEnergyByAvatar reveal
            ? $"; avatar priority: {reveal.GetObjectPriority(_object)}, distance: {RevealEnergyByAvatar.GetDistanceToObject(_object, avatar.Position)}"
            : "");

    private void TrySetExpandByHud(bool isHudVisible)
    {
        if (NeedExpandWithHud)
            SetReason(ref _isHudVisible, isHudVisible);
    }

    private void SetReason(ref bool reason, bool holds)
    {
        if (reason == holds)
            return;
        reason = holds;
        if (holds)
            TryExpand();
        else
            TryCollapse();
    }

    private bool IsReadyToExpand() =>
        _isExpandable && !_object.IsDestroyed && (_isAvatarNear || IsTouchFocused || _isHudVisible && NeedExpandWithHud);

    private bool TryExpand()
    {
        if (!IsReadyToExpand())
            return false;
        if (!IsShown)
            Show(Setups.EnergyBubble.Create(GetTipPos(), this, _energyCost, _object.State.Materials, isDelayed: !IsTouchFocused));
        _isExpanded = true;
        return true;
    }

    private void TryCollapse()
    {
        if (!_isExpanded || IsReadyToExpand())
            return;
        if (_bubble is EnergyBubble energy && energy.TryRemoveAnimated())
            (_bubble, _isExpanded) = (null, false);
        else if (_bubble is IngredientsLackBubble lack && lack.TryRemoveAnimated())
            _isExpanded = false;
    }

    private void Show(Setups.Bubble setup)
    {
        if (_object.SceneObject is not { } parent)
            return;
        var bubble = InterfaceController.CreateBubble(setup);
        bubble?.ShowOnObject(parent);
        _bubble = bubble;
    }
}
