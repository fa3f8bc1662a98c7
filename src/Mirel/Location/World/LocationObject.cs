using Kernova.Isometry;
using Kernova.Utils.Math;
using Mirel.Location.Config;
using Mirel.Location.Drawables;

namespace Mirel.Location;

/// <summary>
/// A living object of the loaded location: a floor, a bench, a mob, the avatar. Until it is initialised it does nothing
/// that anyone could notice; from then on every change is in the save at once.
/// </summary>
public sealed partial class LocationObject : ISpeaker
{
    private readonly LocationObjectSeed _seed;
    private int? _frame;
    private bool _isInitialized;
    private bool _isDestroying;
    private bool _isStateUnseen;
    private AbstractMoveController? _moveController;

    public LocationObject(LocationObjectSeed seed, DrawableBase drawable, LocationController location)
    {
        (_seed, Drawable, Location, Position) = (seed, drawable, location, seed.Position);
        (TimerProcessor, Match3Processor) = (new ObjectTimerProcessor(this), new ObjectMatch3Processor(this));
        Config = ConfigManager.GetConfig<JConfigLocationObject>(seed.Name);
        ShortName = Name[(Name.LastIndexOf('/') + 1)..];
        ScriptingObject = new LocationObjectScriptingAdapter(this);
        State = new ObjectState(this, seed.State);
        VerifyStateName(seed.State);
        TryLoadSaved();
    }

    public LocationController Location { get; }

    public LocationObjectScriptingAdapter ScriptingObject { get; }

    public DrawableBase Drawable { get; }

    /// <summary>Null once the content no longer has the kind.</summary>
    public JConfigLocationObject? Config { get; }

    public ObjectState State { get; private set; }

    public ObjectTimerProcessor TimerProcessor { get; }

    public ObjectMatch3Processor Match3Processor { get; }

    public AbstractMoveController MoveController =>
        _moveController ??= IsAvatar ? new AvatarMoveController(this, Drawable.Visual.Type) : new ObjectMoveController(this, Drawable.Visual.Type);

    /// <summary>The nearest cell of its footprint.</summary>
    public Vector2IntSys Position { get; private set; }

    /// <summary>Nobody walks through it now.</summary>
    public bool IsBlocking { get; private set; }

    /// <summary>A mob is so near that the object can't be used.</summary>
    public bool IsLockedByMob { get; private set; }

    /// <summary>See <see cref="LocationObjectSeed.Id"/>.</summary>
    public string Identifier => _seed.Id;

    /// <summary>Config path of its kind.</summary>
    public string Name => _seed.Name;

    public string ShortName { get; }

    public LayerEnum Layer => _seed.Layer;

    public TypeEnum Type => Config?.Type ?? TypeEnum.NULL;

    public bool IsMob => Type == TypeEnum.MOB;

    public bool IsAvatar => Type == TypeEnum.AVATAR;

    public List<string> Tags => Config?.TagList ?? [];

    public string StateName => State.Name;

    public bool IsActive => State.IsActive ?? Config?.Active ?? false;

    /// <summary>In cells, as it stands there: a mirrored one has its sides swapped.</summary>
    public Vector2IntSys Size
    {
        get
        {
            var size = State.Size ?? Config?.Size ?? Vector2IntSys.One;
            return Flip ? Vector2IntSys.Flip(size) : size;
        }
    }

    public bool Flip => Drawable.Flip;

    /// <summary>It can be tapped now.</summary>
    public bool IsInteractive => !_isDestroying && !IsLockedByMob && IsActive && State.IsInteractive;

    /// <summary>The avatar can use it from where it stands.</summary>
    public bool CanBeInteractedRemotely => IsInteractive && State.CanBeInteractedRemotely;

    public bool IsInteracting => _moveController is AvatarMoveController { IsInteracting: true };

    public bool IsDestroyed => _isDestroying || !Drawable.IsAlive();

    [AlwaysAlive]
    public SceneObject? SceneObject => Drawable.Alive()?.Owner;

    private string LocationName => Location.Name ?? "";

    private LocationEntry Saved => SaveFacade.Locations;

    /// <summary>The object begins to live: it shows its state and enters it.</summary>
    public void Init()
    {
        if (Drawable is Drawable3DModel model)
            model.IdleStateEntered += () => SetFrame(1);
        SetFrameByState();
        _isInitialized = true;
        ActivateState();
    }

    /// <summary>The picture stays; see <see cref="ChangeState"/>.</summary>
    public void SetState(string state)
    {
        if (State.Name == state)
            return;
        VerifyStateName(state);
        State.Clean();
        var entered = State = new ObjectState(this, state);
        if (!_isInitialized)
            return;
        LocationNeighbours.Crafting.EndRepair(this);
        TrySaveObject();
        IncAndDispatchSuccessInteractions();
        DispatchStateChanged(state);
        EconomyNeighbours.Quests.CheckActiveQuestsWithScriptingHaveCondition(Name);
        // Who has heard of it may have led the object on already.
        if (State == entered)
            ActivateState();
    }

    public void ChangeState(string state)
    {
        SetState(state);
        SetFrameByState();
    }

    /// <summary>It is in the state at once, but looks as before until <see cref="ShowState"/>.</summary>
    public void ChangeStateUnseen(string state)
    {
        _isStateUnseen = true;
        SetState(state);
    }

    /// <summary>Unless something else has changed its looks meanwhile.</summary>
    public void ShowState()
    {
        if (_isStateUnseen && !IsDestroyed)
            SetFrameByState();
    }

    /// <summary>Shows the picture of the current state.</summary>
    public void SetFrameByState()
    {
        if (_isDestroying)
            return;
        string? name = State.FrameName;
        if ((State.FrameIndex ?? Drawable.GetFrameByStateName(name)) is { } frame)
            SetFrame(frame);
        else if (name is not null)
            ShowByName(name);
        else if (Drawable.IsCharacterBehaviour)
            PlayRoleAnimation(CharacterAnimation.idle, null);
        else
            SetFrame(1);
        Drawable.SetExtraVisuals(State.ExtraVisuals);
    }

    /// <param name="frame">From 1.</param>
    public void SetFrame(int frame)
    {
        _isStateUnseen = false;
        if (_frame == frame)
            return;
        if (!Drawable.SetFrame(frame, instant: true))
        {
            Log.Error(this, Name, "- frame not found in collection:", frame);
            return;
        }
        _frame = frame;
        if (!_isInitialized)
            return;
        TrySaveObject();
        TryPlayAnimSound(Drawable.GetFrameName(frame));
        if (Layer is LayerEnum.OBJECTS or LayerEnum.FOW_DECOR)
            ObjectsZSorter.Instance.TargetSortByDepth(this);
        else
            CameraController.Instance?.NeedRenderFloor();
    }

    public void Animate(string animation)
    {
        if (InterfaceNeighbours.Debug.IsWorldHurried)
            return;
        Drawable.Animate(animation);
        ForgetFrame();
        TryPlayAnimSound(animation);
    }

    /// <param name="direction">The cell step to look along; null for the last one.</param>
    public void PlayRoleAnimation(CharacterAnimation animation, Vector2IntSys? direction)
    {
        if (InterfaceNeighbours.Debug.IsWorldHurried || !Drawable.TrySetRoleState(animation, direction))
            return;
        ForgetFrame();
        TrySaveObject();
    }

    public void SetFlip(bool flip)
    {
        if (Flip == flip)
            return;
        Drawable.SetFlip(flip);
        if (!_isInitialized)
            return;
        TrySaveObject();
        if (Size.IsSymmetric)
            return;
        Location.CellBlocks.UpdateBlocking(this);
        ObjectsZSorter.Instance.TargetSortByDepth(this);
    }

    public void SetPosition(Vector2IntSys cell)
    {
        if (IsBlocking)
            Location.CellBlocks.MoveBlocking(this, cell);
        LocationNeighbours.Scripts.MoveObject(ScriptingObject, Position, cell);
        ApplyPosition(cell);
        if (!_isInitialized)
            return;
        TrySaveObject();
        if (IsMob)
            Location.Objects.UpdateMobLocked();
        ObjectsZSorter.Instance.TargetSortByDepth(this);
        if (!IsAvatar)
            return;
        LocationNeighbours.Energy.Update();
        LocationNeighbours.Scripts.CheckObjectPosition(ScriptingObject);
        SignalsContext.Dispatch(EventEnum.TileEntered, $"{cell.X}/{cell.Y}");
        MovementsAwaiter.Instance.ContinueMovements();
    }

    public void StartInteraction(Action? onComplete) => State.StartInteraction(onComplete);

    /// <param name="state">The one that the object was in before it was used.</param>
    public void CompleteInteraction(string state) => LocationNeighbours.Scripts.ExecuteUse(ScriptingObject, state);

    /// <summary>The middle of its footprint in the world.</summary>
    public Vector2 GetWorldCenter() =>
        Iso.FromLocationToWorld((Vector2)Position + (Vector2)(Size - Vector2IntSys.One) * 0.5f);

    /// <summary>Where it can be tapped; null without a shape of its own.</summary>
    public Rect? FindTouchZone() =>
        (SceneObject?.GetInChildren<PolygonCollider>() ?? (Collider?)SceneObject?.GetInChildren<BoxCollider>())?.Bounds.Rect;

    /// <summary>How high it stands over its place, its bubble included.</summary>
    public float GetShadowHeight()
    {
        int height = Drawable.GetShadowHeight();
        return LocationNeighbours.Bubbles.GetShadowHeight(this) is { } bubble ? Math.Max(height, bubble + Iso.CellY) : height;
    }

    public Rect GetRenderersBounds() => Drawable.CurrentBounds;

    /// <summary>What is seen of it, in the world.</summary>
    public Rect GetPictureBounds() =>
        Drawable.PictureBounds is { Width: > 0 } picture ? picture : FindTouchZone() ?? Rect.Around(GetWorldCenter(), new Vector2(Iso.CellX, Iso.CellY));

    public Vector3 GetBubblePosition() => new(Drawable.GetBubblePosition(), 0);

    /// <summary>A mob stands beside it, or does no longer.</summary>
    public void UpdateLockedState()
    {
        if (Layer != LayerEnum.OBJECTS || Type != TypeEnum.OBJECT)
            return;
        bool isLocked = IsActive && Location.Objects.IsAnyMobNearby(Position, Size);
        if (isLocked == IsLockedByMob)
            return;
        IsLockedByMob = isLocked;
        Drawable.TransitAlpha(isLocked ? 0.5f : 1, Location.IsReady ? 0.7f : 0);
    }

    /// <summary>The first step of its removal: nothing acts for it any more, and the next save says that it is gone.</summary>
    public void BeginDestruction()
    {
        _isDestroying = true;
        if (_moveController?.FindWaiting() is { } waiting)
            Loom.CallInNextFrame(waiting);
        StopActing();
    }

    /// <summary>It is out of everybody's way: nobody waits for it any more, nor does it wait itself.</summary>
    public void HandleMovementWaits()
    {
        if (IsAvatar)
            MovementsAwaiter.Instance.ContinueMovements();
        else
            MovementsAwaiter.Instance.TryRemoveWaiter(this);
    }

    /// <summary>The location closes: the object neither acts nor saves any more, but the save keeps it.</summary>
    public void Abandon()
    {
        _isInitialized = false;
        StopActing();
    }

    public override string ToString() => $"{{{Name}, {StateName}, {Position}}}";

    private void StopActing()
    {
        _moveController?.CleanUp();
        LocationNeighbours.Bubbles.Clean(this);
        State.Clean();
        LocationNeighbours.Crafting.Clean(this);
    }

    private void ActivateState()
    {
        if (Layer == LayerEnum.FLOORS && State.IsBlocking == true)
        {
            // Nobody walks on water.
            IsBlocking = true;
            Location.CellBlocks.UpdateBlocking(this);
        }
        if (Layer != LayerEnum.OBJECTS || Config is not { HasStates: true })
            return;
        State.Activate();
        if (_isDestroying)
        {
            LocationNeighbours.Energy.Update();
            return;
        }
        UpdateLockedState();
        IsBlocking = State.IsBlocking ?? Config.Blocking;
        Location.CellBlocks.UpdateBlocking(this);
        if (IsAvatar)
            Drawable.EnableCollider(!State.IsControllable);
        Drawable.SetScale(State.Scale);
        LocationNeighbours.Bubbles.ShowByState(this);
        LocationNeighbours.Energy.Update();
        ObjectsZSorter.Instance.TargetSortByDepth(this);
    }

    private void ShowByName(string name)
    {
        if (Drawable.SetState(name, instant: true))
            ForgetFrame();
        else
            Animate(name);
    }

    /// <summary>The last frame no longer shows. Models keep it: their idle animation would end a walk.</summary>
    private void ForgetFrame()
    {
        _isStateUnseen = false;
        if (Drawable.Visual.Type != TypeObject.MODEL_3D)
            _frame = null;
    }

    private void ApplyPosition(Vector2IntSys cell)
    {
        Position = cell;
        var world = ObjectsZSorter.GetLocWorldCoord(Layer, cell);
        Drawable.Owner.LocalPosition = world with { Z = Drawable.Owner.LocalPosition.Z };
    }

    private void VerifyStateName(string state)
    {
        if (Layer != LayerEnum.OBJECTS)
            return;
        if (!state.IsFilled())
            Log.Error(this, $"Try set object '{Name}' to '{state}' state!");
        else if (!HasState(state))
            Log.Error(this, $"Undefined state '{state}' for object '{Name}'!");
    }

    private bool HasState(string state) =>
        Config is not { HasStates: true } || Config.HasState(state) || state is ObjectState.DESTROY or ObjectState.DESTROY_CLOUD;
}
