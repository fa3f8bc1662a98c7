using Match3.ECS.View;

namespace Match3.ECS.EngineBorder;

/// <summary>Turns touches on the board into what the rules understand: taps on cells, and drags from a cell to one side.</summary>
public sealed class InputBoardHandler : Component, ITouchDown, ITouchUp, IDragPrepare, IDrag
{
    /// <summary>Of the kick against an obstacle.</summary>
    private const float ShakePart = 0.4f;

    private float _cellSize;

    [AlwaysAlive]
    private ItemStretchable? Held { get => field.Alive(); set; }

    /// <summary>How many pixels a touch must travel to be a drag.</summary>
    public static int DragThreshold { get; set; } = 25;

    private static InputContext Input => Contexts.sharedInstance.input;

    /// <summary>The object stands in the middle of the first cell.</summary>
    public void Init(float cellSize, int rows, int columns)
    {
        _cellSize = cellSize;
        var collider = Owner.GetOrAdd<BoxCollider>();
        collider.Size = new Vector2(columns, rows) * cellSize;
        collider.Offset = new Vector2(columns - 1, 1 - rows) * (0.5f * cellSize);
    }

    public void OnTouchDown(TouchEvent touch) => Hold(GetBoardPosition(touch));

    /// <summary>The board has a threshold of its own.</summary>
    public void OnDragPrepare(TouchEvent touch) => touch.WaitsForDrag = false;

    public void OnDrag(TouchEvent touch)
    {
        if (!touch.CanClick)
            return;
        var way = touch.Position - touch.PressPosition;
        if (way.Length() < DragThreshold)
            return;
        int ax = (int)MathF.Abs(way.X), ay = (int)MathF.Abs(way.Y);
        if (ax == ay)
            return;
        var direction = ax > ay
            ? way.X > 0 ? Direction4.Right : Direction4.Left
            : way.Y > 0 ? Direction4.Up : Direction4.Down;
        var cell = GetBoardPosition(touch);
        Input.CreateDrag(cell, direction);
        if (Held is { } held && !Contexts.sharedInstance.CanSwap(cell, cell + (IntVector2)direction))
        {
            // It strikes against what is in the way.
            Push(held.Owner, (IntVector2)direction, 1);
            BoardSounds.Play(M3SoundEnum.SwapBack);
        }
        // Nothing more comes of this touch.
        touch.CanClick = false;
        LetGo();
    }

    public void OnTouchUp(TouchEvent touch)
    {
        OnDrag(touch);
        LetGo();
        if (!touch.CanClick)
            return;
        Input.CreateClick(GetBoardPosition(touch));
        if (InterfaceController.Instance.IsTimePaused)
            UIBorder.Instance?.Get<Match3Controller>()?.DebugExecuteSystems();
    }

    /// <summary>Shows at once that the touch has reached the item. What it means is decided when it ends.</summary>
    private void Hold(IntVector2 cell)
    {
        LetGo();
        var contexts = Contexts.sharedInstance;
        if (Input.IsBlocked() || InterfaceController.Instance.IsTimePaused || contexts.items.GetItemIn(cell) is { hasMoving: true } or { hasDestroying: true })
            return;
        if (contexts.items.GetItemIn(cell) is { hasView: true } item && item.CanSwap())
        {
            Held = item.view.SceneObject.Alive()?.Get<ItemStretchable>();
            Held?.SetHeld(true);
        }
        else if (!contexts.state.isWandSelected)
        {
            Shake(cell);
        }
    }

    /// <summary>What is held fast says so.</summary>
    private static void Shake(IntVector2 cell)
    {
        foreach (var item in Contexts.sharedInstance.items.GetEntitiesWithPosition(cell))
        {
            if (item.hasView)
                Push(item.view.SceneObject, IntVector2.Right, ShakePart);
        }
        foreach (var cover in Contexts.sharedInstance.frontItems.GetEntitiesWithPosition(cell))
        {
            if (cover.hasView)
                Push(cover.view.SceneObject, IntVector2.Right, ShakePart);
        }
    }

    private static void Push(SceneObject? view, IntVector2 side, float strength)
    {
        var habits = Configuration.ViewHabits;
        view.Alive()?.Get<IImpulseSpring>()?.AddImpulse(
            new Vector2(side.x, -side.y) * (habits.BumpImpulse * strength * habits.CellSize), habits.springElasticityFactor, habits.velocityFadeFactor);
    }

    private void LetGo()
    {
        Held?.SetHeld(false);
        Held = null;
    }

    /// <summary>The cell where the touch began.</summary>
    private IntVector2 GetBoardPosition(TouchEvent touch)
    {
        var place = Owner.WorldToLocal(touch.Press.WorldPosition) / _cellSize;
        return new IntVector2((int)MathF.Floor(place.X + 0.5f), (int)MathF.Floor(0.5f - place.Y));
    }
}
