using Kernova.Isometry;
using Kernova.Utils.Math;

namespace Mirel.Location;

/// <summary>
/// Walks an object from cell to cell. Orders are carried out one after another. A step that has begun is always finished:
/// whatever comes meanwhile goes on from the cell that is being entered.
/// </summary>
public abstract class AbstractMoveController
{
    /// <summary>Cells in a second.</summary>
    private const float BASE_VELOCITY = 2.86f;

    private readonly bool _isInstantRotation;
    private readonly Queue<MoveTarget> _moveQueue = new();
    private readonly Action<float> _place;
    private readonly Action _completeStep;
    private float _speedModifier = 1;
    private MovePath? _currentPath;
    private MovePath? _nextPath;
    private int _targetPointIndex;
    private Tween _step;
    private int _stepNumber;
    private Vector2 _stepFrom;
    private Vector2 _stepTo;

    /// <param name="visualType">A model needs time to turn.</param>
    protected AbstractMoveController(LocationObject obj, Drawables.TypeObject visualType)
    {
        MoveObject = obj;
        _isInstantRotation = visualType != Drawables.TypeObject.MODEL_3D;
        CurrentTargetPoint = obj.Position;
        (_place, _completeStep) = (Place, CompleteStepMoving);
    }

    /// <summary>The order being carried out.</summary>
    public MoveTarget? CurrentTarget { get; private set; }

    /// <summary>The cell being entered while it moves.</summary>
    public Vector2IntSys CurrentTargetPoint { get; private set; }

    /// <summary>Between two cells.</summary>
    public bool IsMoving { get; private set; }

    /// <summary>The first step of its way is done.</summary>
    public bool WasMoved => _targetPointIndex > 0;

    /// <summary>The player may stop it.</summary>
    public bool IsInterruptible =>
        _currentPath is not { IsInterruptible: false } && _nextPath is not { IsInterruptible: false } && CurrentTarget is not { isInterruptible: false };

    /// <summary>Where the next step begins.</summary>
    public Vector2IntSys StartPoint => IsMoving ? CurrentTargetPoint : MoveObject.Position;

    /// <summary>Steps take no time while animations are skipped.</summary>
    protected virtual bool Skippable => false;

    protected LocationObject MoveObject { get; }

    protected SceneObject MoveGameObject => MoveObject.Drawable.Owner;

    public void AddTargetToQueue(MoveTarget target)
    {
        if (MovementsAwaiter.Instance.TryRemoveWaiter(MoveObject))
            AbortMovement();
        _moveQueue.Enqueue(target);
        TryMoveToNextTarget();
    }

    /// <summary>Where a walk ends that nobody may stop; null for none.</summary>
    public Vector2IntSys? GetUninterruptibleFinalPosition() =>
        (_moveQueue.LastOrDefault(static order => !order.isInterruptible) ?? (CurrentTarget is { isInterruptible: false } ? CurrentTarget : null))?.targetPoint;

    /// <summary>All who wait for the end of an order, in case that it never comes.</summary>
    public Action? FindWaiting() => _moveQueue.Aggregate(CurrentTarget?.OnLost, static (waiting, order) => waiting + order.OnLost);

    /// <summary>Looks at a cell.</summary>
    public void FlipObjectTo(Vector2IntSys cell) => AnimateCharacter(CharacterAnimation.idle, cell);

    /// <summary>Gives up all orders. A step that has begun is finished first.</summary>
    public virtual void AbortMovement()
    {
        _moveQueue.Clear();
        StopMovement();
        CurrentTarget = null;
    }

    /// <summary>Ends the walk where it is, as if the object had arrived.</summary>
    public void ForceCompleteMovement()
    {
        StopMovement();
        DropStep();
        OnCompletePathMove();
    }

    /// <summary>The object goes: nothing moves it any more.</summary>
    public virtual void CleanUp()
    {
        StopMovement();
        DropStep();
        _moveQueue.Clear();
        CurrentTarget = null;
    }

    /// <returns>False while the avatar still stands in the way.</returns>
    public bool TryContinueMovement()
    {
        if (!CanStepTo(CurrentTargetPoint))
            return false;
        Moving();
        return true;
    }

    /// <summary>An order has been taken on.</summary>
    protected virtual void OnTargetSelected(MoveTarget target) { }

    protected virtual void MoveByPath(MovePath path)
    {
        if (IsMoving)
        {
            _nextPath = path;
            return;
        }
        (_currentPath, _targetPointIndex) = (path, 0);
        Moving();
    }

    /// <summary>On every frame of a step.</summary>
    protected virtual void OnUpdate() => ObjectsZSorter.Instance.TargetSortByDepth(MoveObject);

    /// <summary>It stands still: at the end of its path, or before something that blocks it.</summary>
    protected abstract void OnCompletePathMove();

    protected void OnTargetGained()
    {
        if (CurrentTarget is { } order)
        {
            CurrentTarget = null;
            if (order.flipTo is { } cell)
                FlipObjectTo(cell);
            if (order.turnFlip)
                MoveObject.SetFlip(!MoveObject.Flip);
            order.OnComplete?.Invoke();
        }
        TryMoveToNextTarget();
    }

    protected void UseSpeedOfState() => _speedModifier = MoveObject.State.MoveSpeed;

    /// <param name="cell">To look at; null keeps looking where it does.</param>
    protected void AnimateCharacter(CharacterAnimation animation, Vector2IntSys? cell) =>
        MoveObject.PlayRoleAnimation(animation, cell is null || cell == MoveObject.Position ? null : cell - MoveObject.Position);

    /// <summary>Leaves a step unfinished, where it is.</summary>
    protected void DropStep()
    {
        _step.Cancel();
        _stepNumber++;
        IsMoving = false;
    }

    private void TryMoveToNextTarget()
    {
        if (CurrentTarget is not null || MoveObject.IsDestroyed || !_moveQueue.TryDequeue(out var order))
            return;
        CurrentTarget = order;
        OnTargetSelected(order);
        if (order.isInstantly)
            PutTo(order.targetPoint);
        if (!IsMoving && MoveObject.Position == order.targetPoint)
        {
            OnTargetGained();
            return;
        }
        _speedModifier = order.speed ?? MoveObject.State.MoveSpeed;
        MoveByPath(new MovePath(
            order.isAutopath ? order.GetRealPathFromPoint(StartPoint) : order.GetSimplePathFromPoint(StartPoint), order.isInterruptible, !order.isAutopath));
    }

    private void PutTo(Vector2IntSys cell)
    {
        if (IsMoving)
            AnimateCharacter(CharacterAnimation.idle, null);
        StopMovement();
        DropStep();
        MoveObject.SetPosition(cell);
    }

    /// <summary>A step that has begun still ends, and finds no path any more.</summary>
    private void StopMovement() => (_currentPath, _nextPath) = (null, null);

    private void Moving()
    {
        if (FindNextCell() is not { } cell)
        {
            _currentPath = null;
            OnCompletePathMove();
            return;
        }
        CurrentTargetPoint = cell;
        if (CanStepTo(cell))
        {
            StepTo(cell);
            return;
        }
        AnimateCharacter(CharacterAnimation.idle, cell);
        if (TryStartWaiting(cell))
            return;
        StopMovement();
        OnCompletePathMove();
    }

    /// <summary>Cells on which the object stands already take no step.</summary>
    private Vector2IntSys? FindNextCell()
    {
        if (_currentPath is not { Points: var points })
            return null;
        while (_targetPointIndex < points.Count && points[_targetPointIndex] == MoveObject.Position)
            _targetPointIndex++;
        return _targetPointIndex < points.Count ? points[_targetPointIndex] : null;
    }

    private bool CanStepTo(Vector2IntSys cell) => _currentPath is { IgnoreBlocked: true } || !MoveObject.Location.CellBlocks.IsBlocked(cell);

    private void StepTo(Vector2IntSys cell)
    {
        AnimateCharacter(CharacterAnimation.walk, cell);
        IsMoving = true;
        _stepNumber++;
        if (Skippable && InterfaceNeighbours.Debug.IsWorldHurried)
        {
            CompleteStepMoving();
            return;
        }
        Translate(Iso.FromLocationToWorld(cell), GetMoveTime(cell));
        if (MoveObject.GetSound("move") is var sound and not SoundEnum.Undefined)
            AudioManager.PlaySound(sound == SoundEnum.IlvieSteps1 && _stepNumber % 2 == 0 ? SoundEnum.IlvieSteps2 : sound);
    }

    private float GetMoveTime(Vector2IntSys cell) => (cell - MoveObject.Position).magnitude / (_speedModifier * BASE_VELOCITY);

    private void Translate(Vector2 point, float time)
    {
        _step.Cancel();
        var place = MoveGameObject.LocalPosition;
        (_stepFrom, _stepTo) = (new Vector2(place.X, place.Y), point);
        float timeToTurn = _isInstantRotation || WasMoved ? 0 : time / 4;
        _step = Tween.Value(MoveGameObject, 0, 1, time, _place).After(timeToTurn).Then(_completeStep);
    }

    private void Place(float part)
    {
        // Its depth belongs to whoever sorts the objects.
        MoveGameObject.LocalPosition = new Vector3(Vector2.Lerp(_stepFrom, _stepTo, part), MoveGameObject.LocalPosition.Z);
        OnUpdate();
    }

    private void CompleteStepMoving()
    {
        int step = _stepNumber;
        // Others hear of the new cell and may give orders; these wait until the step is over.
        MoveObject.SetPosition(CurrentTargetPoint);
        if (step != _stepNumber || MoveObject.IsDestroyed)
            return;
        IsMoving = false;
        if (_nextPath is { } next)
        {
            _nextPath = null;
            MoveByPath(next);
            return;
        }
        _targetPointIndex++;
        Moving();
    }

    private bool TryStartWaiting(Vector2IntSys cell)
    {
        if (CurrentTarget is not { IsAsyncMove: true } || MoveObject.Location.CellBlocks.GetObjectMovingBlocker(MoveObject, cell) is not { IsAvatar: true })
            return false;
        MovementsAwaiter.Instance.Add(MoveObject);
        return true;
    }
}
