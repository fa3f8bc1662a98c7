namespace Kernova.UI;

/// <summary>
/// Prefers what can be pressed: pictures over a button don't keep touches from it, and a touch that misses every control by
/// a little reaches the nearest one.
/// </summary>
public sealed class ExtendedGraphicRaycaster : Raycaster
{
    /// <summary>In pixels from a control's outline.</summary>
    [Authored] private float _maxTouchMisHit = 20;

    private readonly List<TouchHit> _found = [];

    /// <summary>When off, nothing of the interface can be touched.</summary>
    public bool IsRaycastsEnabled { get; set; } = true;

    public List<TouchHit> FindAll(TouchEvent touch)
    {
        var hits = new List<TouchHit>();
        Raycast(touch, hits);
        return hits;
    }

    protected override void Raycast(TouchEvent touch, List<TouchHit> hits)
    {
        if (!IsRaycastsEnabled)
            return;
        _found.Clear();
        base.Raycast(touch, _found);
        bool hitsControl = _found.Exists(static hit => IsControl(hit.Target));
        if (!hitsControl && FindNearest(touch.Position) is { } nearest)
        {
            hits.Add(HitOn(nearest.Owner, touch.Position));
            return;
        }
        foreach (var hit in _found)
        {
            if (!hitsControl || IsControl(hit.Target))
                hits.Add(hit);
        }
    }

    /// <summary>Labels and icons on a control count as the control.</summary>
    private static bool IsControl(SceneObject? target) => target.Alive()?.GetInParents<Control>() is { IsInteractable: true };

    private Control? FindNearest(Vector2 point)
    {
        Control? nearest = null;
        float shortest = float.MaxValue;
        Visit(Owner);
        return nearest;

        void Visit(SceneObject parent)
        {
            if (!parent.ActiveInTree)
                return;
            if (parent.Get<Control>() is { } control && control.IsInteractable && SquareDistance(control, point) is var distance && distance < shortest
                && IsOpen(parent, point, Canvas.Around(parent)?.TouchCamera))
            {
                (nearest, shortest) = (control, distance);
            }
            foreach (var child in parent.Children)
                Visit(child);
        }
    }

    /// <summary>Infinite beyond the control's limit.</summary>
    private float SquareDistance(Control control, Vector2 point)
    {
        if ((control.Target.Alive() ?? control.Get<Graphic>()) is not { Owner.Area: { } area })
            return float.PositiveInfinity;
        float limit = control.Get<SelectableBorderOverrider>()?.MaxTouchMishit ?? _maxTouchMisHit;
        var camera = Canvas.Around(control.Owner)?.TouchCamera;
        Span<Vector3> corners = stackalloc Vector3[4];
        area.GetWorldCorners(corners);
        float shortest = float.PositiveInfinity;
        for (int i = 0; i < 4; i++)
            shortest = MathF.Min(shortest, MathExtension.SquareDistanceFromPointToSection(point, ToScreen(corners[i]), ToScreen(corners[(i + 1) % 4])));
        return shortest < limit * limit ? shortest : float.PositiveInfinity;

        Vector2 ToScreen(Vector3 corner)
        {
            var point = camera?.WorldToScreen(corner) ?? corner;
            return new Vector2(point.X, point.Y);
        }
    }
}

/// <summary>How far a touch may miss this control.</summary>
public sealed class SelectableBorderOverrider : Component
{
    [Authored]
    public float MaxTouchMishit { get; private set; }
}
