using KontagentCustomEvents;
using Mirel.Location.Config;
using UI.Setup.Error;
using UI.Setup.Message;

namespace Mirel.Location;

/// <summary>
/// Waits for the player's tap in one state of an object. The player pays when the avatar has acted, together with what
/// comes of it: no save has the one without the other.
/// </summary>
public sealed class StateModifierInteractor(LocationObject obj, ObjectState state, TokenStateClick clickToken)
{
    private const float LeastSeconds = 0.1f;
    private const string CraftItem = "craft_item";
    private static readonly Vector3 OverBubble = new(0, 20, 0);

    private readonly LocationObject _object = obj;
    private Action? _onComplete;

    public int EnergyCost { get; } = clickToken.EnergyCost;

    public IReadOnlyList<TokenStateItemNeeded> Materials => clickToken.Materials;

    /// <summary>Nobody else can use the object meanwhile.</summary>
    public bool IsInProgress { get; private set; }

    /// <summary>The player has all that a tap costs. What is listed twice is needed twice.</summary>
    public bool IsEnoughNeededItems => clickToken.ItemNeededList.TrueForAll(needed =>
        PortfolioManager.Instance.ItemsCount(needed.Item)
            >= clickToken.ItemNeededList.Where(same => same.Item == needed.Item).Sum(static same => (long)same.Value));

    public void Start(Action? onComplete)
    {
        if (!IsInProgress && IsEnoughNeededItems)
        {
            _onComplete = onComplete;
            PerformClick();
            return;
        }
        if (!IsInProgress)
            TryHandleNeededItems();
        onComplete?.Invoke();
    }

    /// <summary>What the avatar does.</summary>
    public CharacterAnimation GetInteractionAnimation()
    {
        if (clickToken.CharacterAnimation is { } animation)
            return animation;
        if (!clickToken.AvatarInteraction.IsFilled() && !clickToken.InteractionText.IsFilled())
            return CharacterAnimation.none;
        return (clickToken.InteractionFrame / 2) switch
        {
            null => _object.IsMob ? CharacterAnimation.cast : CharacterAnimation.use,
            1 => CharacterAnimation.walk,
            2 => CharacterAnimation.use,
            3 => CharacterAnimation.cast,
            _ => CharacterAnimation.idle,
        };
    }

    /// <summary>Tells that it can't be done, and counts the attempt once the player has read it.</summary>
    public void TryShowFailedMessage()
    {
        if (clickToken.Message?.Error is { } text)
            InterfaceController.Instance.ShowWindow(ObjectClickErrorMessage.Create(text, _object.IncAndDispatchInteractions));
        else
            _object.IncAndDispatchInteractions();
    }

    private void PerformClick()
    {
        LocationNeighbours.Bubbles.HoldForInteraction(_object);
        IsInProgress = true;
        if (clickToken is { IsRemoteInteractionEnabled: true, CharacterAnimation: { } animation })
            ActFromAfar(animation);
        if (clickToken.Sound is { Length: > 0 } sound)
        {
            AudioManager.GetInstance()?.PlaySound(sound);
            WorkFX.ApplyTo(_object, sound);
        }
        if (clickToken.InteractionText.IsFilled())
            LocationNeighbours.Bubbles.ShowProgress(_object, InteractionFinal);
        else
            Loom.QueueOnMainThread(WaitForInteractionAnimation());
    }

    /// <summary>The avatar turns to the object, unless it is on its way somewhere.</summary>
    private void ActFromAfar(CharacterAnimation animation)
    {
        if (_object.Location.Avatar.GetAvatarObject() is not { MoveController.IsMoving: false } avatar)
            return;
        var way = _object.Position - avatar.Position;
        avatar.PlayRoleAnimation(animation, Math.Abs(way.X) > Math.Abs(way.Y) ? new(way.X, 0) : new(0, way.Y));
    }

    private IEnumerator<Wait> WaitForInteractionAnimation()
    {
        float seconds = LeastSeconds;
        if (GetInteractionAnimation() is var animation and not CharacterAnimation.none && _object.Location.Avatar.GetAvatarObject() is { } avatar)
            seconds += avatar.Drawable.GetAnimationLength(animation) / 2;
        yield return Wait.Seconds(seconds);
        // A level that begins meanwhile, or a journey, is no place for windows and prices.
        while (ObjectScene.IsPlaceOutOfSight)
            yield return Wait.NextFrame;
        InteractionFinal();
    }

    private void InteractionFinal()
    {
        IsInProgress = false;
        // Meanwhile the object may be gone, or something else has changed it: then nothing is left to pay for.
        if (!_object.IsDestroyed && _object.State == state)
        {
            if (IsEnoughNeededItems)
                Complete();
            else
                LocationNeighbours.Bubbles.ShowByState(_object);
        }
        Once.Tell(ref _onComplete);
    }

    /// <summary>The tap is saved with the scene that it sets off, when that is over. What was achieved before must not wait so long.</summary>
    private void Complete()
    {
        if (LocationNeighbours.Scripts.AwaitsUse(_object.ScriptingObject))
            SaveLoop.SaveTo(SaveFlags.Disk);
        SaveFacade.Instance.KeepTogether(CompleteClick);
    }

    private void CompleteClick()
    {
        SpendNeededItems();
        state.HandleModifier(clickToken, clickToken.State);
        _object.CompleteInteraction(state.Name);
        _object.IncAndDispatchInteractions();
        if (clickToken.Message?.Done is { } text)
            InterfaceController.Instance.ShowWindow(StateMessage.Create(text, null));
    }

    private void SpendNeededItems()
    {
        foreach (var needed in clickToken.ItemNeededList)
        {
            if (PortfolioManager.Instance.RemoveItemFromInventory(needed) is not { } spent)
                continue;
            if (spent.Name == PortfolioManager.RESOURCES_ENERGY)
                InterfaceController.ShowEnergySpentMessage(spent.Count, _object.GetBubblePosition() + OverBubble);
            new TrackInventorySpendCommand(spent, new PaymentSource(_object.Name, state.Name, "removing", _object.Name)).Execute();
        }
    }

    /// <summary>A single thing that is missing can be made on the spot. Of all else the avatar thinks, unless the object has words for it.</summary>
    private void TryHandleNeededItems()
    {
        if (clickToken.ItemNeededList is [{ Value: 1, Item: { } item }] && item.StartsWith(CraftItem, StringComparison.Ordinal)
            && BalanceManager.Instance.GetLocationCraftRecipes().Find(recipe => recipe.Result == item) is { } recipe)
            HandleNeededItemCrafting(item, recipe);
        else if (clickToken.Message?.Error is { } text)
            InterfaceController.Instance.ShowWindow(ObjectClickErrorMessage.Create(text, null));
        else if (Materials.Any(static needed => PortfolioManager.Instance.ItemsCount(needed.Item) < needed.Value))
            ShowLack(JConfigRecipe.OfMaterials(Materials));
    }

    private void HandleNeededItemCrafting(string itemName, JConfigRecipe recipe)
    {
        if (recipe.CanStartCrafting())
        {
            SaveFacade.UserInfo.PreferCraftableItem = itemName;
            LocationNeighbours.Crafting.ShowAnimated(TryContinueClickAfterCraft);
        }
        else
            ShowLack(recipe);
    }

    private void ShowLack(JConfigRecipe recipe)
    {
        if (_object.Location.Avatar.GetAvatarObject() is { } avatar)
            LocationNeighbours.Bubbles.ShowIngredientsLack(avatar, recipe);
    }

    private void TryContinueClickAfterCraft()
    {
        if (!IsInProgress && IsEnoughNeededItems)
            PerformClick();
    }
}
