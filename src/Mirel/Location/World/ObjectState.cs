using Kernova.Utils.Math;
using KontagentCustomEvents;
using Mirel.Location.Config;

namespace Mirel.Location;

/// <summary>A state that an object is in, with what leads out of it. Every state that is entered gets a new one.</summary>
public sealed class ObjectState
{
    public const string DESTROY = "destroy";
    public const string DESTROY_CLOUD = "destroy_cloud";

    private readonly LocationObject _object;
    private readonly TokenState _token;
    private readonly StateModifierInteractor? _interactor;
    private readonly List<IStateModifier> _modifiers = [];

    public ObjectState(LocationObject obj, string name)
    {
        (_object, Name) = (obj, name);
        _token = obj.Config?.GetStateToken(name) ?? TokenState.Empty;
        if (_token == TokenState.Empty)
            return;
        var modifiers = LocationNeighbours.Modifiers;
        if (_token.Click is { } click)
            _interactor = new StateModifierInteractor(obj, this, click);
        if (_token.Listener is { Count: > 0 } listeners)
            Add(modifiers.Create(obj, this, listeners));
        if (_token.WaitTimer is { } timer)
            Add(modifiers.Create(obj, this, timer));
        if (_token.Script is { } script)
            Add(modifiers.Create(obj, this, script));
        if (SysConsts.IsDebug)
            ReportSeveral();
    }

    /// <summary>As it was asked for, even when the kind has no such state.</summary>
    public string Name { get; }

    public bool IsControllable => _token.CanControl;

    /// <summary>Null leaves it to the kind, as it does with the next two.</summary>
    public bool? IsActive => _token.Active;

    public bool? IsBlocking => _token.Blocking;

    public Vector2IntSys? Size => _token.Size;

    public float Scale => _token.Scale ?? 1;

    public float MoveSpeed => _token.MoveSpeed ?? 1;

    public int? FrameIndex => _token.FrameIndex;

    public string? FrameName => _token.FrameName;

    public IReadOnlyList<string> ExtraVisuals => _token.ExtraVisuals ?? [];

    public TokenStateTipicon? TipIcon => _token.TipIcon;

    public bool IsInteractive => _interactor is { IsInProgress: false };

    /// <summary>The player has something to do with the object.</summary>
    public bool HasTask => _token.HasTask;

    /// <summary>Whoever uses the object clears it away.</summary>
    public bool IsRubbish => _token.Click?.State is DESTROY or DESTROY_CLOUD;

    /// <summary>Whoever uses the object gets some of it, or may.</summary>
    public bool Gives(string item) => _token.Click?.DropList.Exists(drop =>
        drop.Item == item || drop.GroupList.Exists(chance => chance.Item == item) || (drop.ItemList is { } list && JConfigLootGroup.Has(list, item))) == true;

    public bool IsInteractionInProgress => _interactor is { IsInProgress: true };

    /// <summary>The avatar can use the object from where it stands. Whoever wants to play a level doesn't wait until it has walked there.</summary>
    public bool CanBeInteractedRemotely => _interactor is not null && (_token.Click!.IsRemoteInteractionEnabled || LeadsToLevel);

    private bool LeadsToLevel => _object.Config?.GetStateToken(_token.Click?.State).Script is { Type: ModifierScriptType.M3Level };

    public int GetInteractionEnergyCost => _interactor?.EnergyCost ?? 0;

    /// <summary>What its next use takes besides energy.</summary>
    public IReadOnlyList<TokenStateItemNeeded> Materials => _interactor?.Materials ?? [];

    public bool IsEnoughNeededItems => _interactor is { IsEnoughNeededItems: true };

    public CharacterAnimation GetInteractionAnimation() => _interactor?.GetInteractionAnimation() ?? CharacterAnimation.none;

    /// <summary>The object is in the state now. This may be its end.</summary>
    public void Activate()
    {
        if (Name == DESTROY)
            _object.Location.DestroyObject(_object, InterfaceNeighbours.Debug.IsWorldHurried ? 0 : _object.Drawable.StartDestroying());
        else if (Name == DESTROY_CLOUD)
            _object.Location.DestroyObject(_object, TrashCloudFX.ApplyTo(_object));
        else
            _modifiers.ForEach(static modifier => modifier.Activate());
    }

    /// <summary>The level that the state has asked for ended without a result.</summary>
    public void FailScript() => _modifiers.ForEach(static modifier => modifier.FailScript());

    public void Clean() => _modifiers.ForEach(static modifier => modifier.Clean());

    public void StartInteraction(Action? onComplete)
    {
        if (_interactor is not null)
        {
            _interactor.Start(onComplete);
            return;
        }
        Log.Error(this, $"Interaction called for non-interactive object '{_object.Name}' !");
        onComplete?.Invoke();
    }

    /// <summary>
    /// Something has led out of this state: the object enters the next one, then the game hears of it, then the player gets the
    /// drop. No save has the one without the other.
    /// </summary>
    /// <param name="newState">Empty to stay.</param>
    public void HandleModifier(TokenStateModifier modifier, string? newState) => SaveFacade.Instance.KeepTogether(() =>
    {
        if (newState.IsFilled())
        {
            if (IsRepairedBy(modifier, newState))
                Celebrate(newState, modifier as TokenStateScript);
            else
                _object.ChangeState(newState);
        }
        foreach (var dispatch in modifier.DispatchList)
        {
            if (dispatch.Call is { } call)
                SignalsContext.DispatchCall(call);
            else
                SignalsContext.Dispatch(dispatch.Event, dispatch.Item, dispatch.Value);
        }
        if (modifier.DropList.Count > 0)
        {
            var found = PortfolioManager.Instance.AddRewardsByChance(modifier.DropList, $"DropList in state '{Name}' of '{_object.Name}'", ItemTypeEnum.GRIND);
            TrackInventoryReceiveGrindManager.Track(found, _object.Name);
        }
    });

    /// <summary>Also by the first half of a repair that takes two.</summary>
    private bool IsRepairedBy(TokenStateModifier modifier, string newState) =>
        modifier is TokenStateScript { Type: ModifierScriptType.RepairWindow } || IsMendedBy(newState);

    private bool IsMendedBy(string newState) =>
        HasTask && _token.Script is not { Type: ModifierScriptType.CraftWindow } && _object.Config?.GetStateToken(newState) is { HasTask: false } mended && mended != TokenState.Empty;

    /// <param name="script">What has led out of this state, where it was one: the player has nothing else to look at, and the view goes there.</param>
    private void Celebrate(string newState, TokenStateScript? script)
    {
        _object.ChangeStateUnseen(newState);
        if (script is not null)
            RepairMoment.Celebrate(_object, isBuilt: script.Type == ModifierScriptType.RepairWindow);
        else
            MendedFX.ApplyTo(_object, isBuilt: WorkFX.Find(_token.Click?.Sound) is not null);
    }

    private void Add(IStateModifier? modifier)
    {
        if (modifier is not null)
            _modifiers.Add(modifier);
    }

    private void ReportSeveral()
    {
        int count = new object?[] { _token.Click, _token.Listener, _token.WaitTimer, _token.Script }.Count(static modifier => modifier is not null);
        if (count > 1)
            Log.Error(this, $"Error in object '{_object.Name}' state '{Name}', must be maximum 1 modifier, there is {count} !\n Behaviour not specified!");
    }
}
