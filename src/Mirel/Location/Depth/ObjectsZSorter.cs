using System.Runtime.InteropServices;
using Kernova.Isometry;
using Kernova.Utils.Math;

namespace Mirel.Location;

/// <summary>
/// Decides who hides whom on a location, and gives every object its depth: smaller z is nearer. Floors and the like lie
/// in bands of their own. Where two objects meet on the screen, the one whose cells are nearer covers the other. What has
/// moved during a frame is compared with the rest once, before drawing.
/// </summary>
public sealed partial class ObjectsZSorter : Singleton<ObjectsZSorter>
{
    public const float BACKGROUND_Z = 1500;
    public const float FLOORS_Z = 1350;
    public const float TOPFLOORS_Z = 1200;
    public const float FLOOR_PLANE_Z = 1100;
    public const float OBJECTS_Z = 50;
    public const float FOW_DECOR_Z = -50;
    public const float FLYING_DROP_Z = -80;
    public const float LOCATION_UI_Z = -400;

    private const float TopfloorsRoom = 140;
    private const float ObjectsRoom = 1000;

    /// <summary>Within a band, for each unit further up.</summary>
    private const float Z_RATIO = 0.02f;

    private readonly Dictionary<LocationObject, ShadowOfObject> _shadows = [];
    private readonly List<ShadowOfObject> _all = [];

    /// <summary>The reach of each shadow of <see cref="_all"/>; they are compared far more often than anything else.</summary>
    private readonly List<QuickRect> _reaches = [];

    private readonly List<ShadowOfObject> _moved = [];
    private readonly DepthRanks _ranks = new();
    private bool _isStale;

    /// <summary>The place of a cell in the world, with the depth that it has before anything is sorted.</summary>
    public static Vector3 GetLocWorldCoord(LayerEnum layer, Vector2IntSys cell)
    {
        var world = Iso.FromLocationToWorld(cell);
        return new Vector3(world, layer switch
        {
            LayerEnum.FLOORS => FLOORS_Z + world.Y * Z_RATIO,
            LayerEnum.TOPFLOORS => TOPFLOORS_Z + world.Y * Z_RATIO,
            LayerEnum.OBJECTS => OBJECTS_Z + world.Y * Z_RATIO,
            _ => FOW_DECOR_Z,
        });
    }

    public static Vector3 GetPosForUIOnLocation(Vector3 position) => position with { Z = LOCATION_UI_Z };

    /// <summary>Once for each location: what lies on the floor never moves.</summary>
    public void TopfloorsSortByDepth()
    {
        Collect(LayerEnum.TOPFLOORS);
        IntersectShadows();
        _ranks.Assign(_all, TOPFLOORS_Z, TopfloorsRoom);
        Clear();
    }

    public void FullSortByDepth()
    {
        Collect(LayerEnum.OBJECTS);
        IntersectShadows();
        AssignDepths();
    }

    /// <summary>The object has moved or looks different.</summary>
    public void TargetSortByDepth(LocationObject obj)
    {
        if (obj.Layer != LayerEnum.OBJECTS || obj.IsDestroyed || LocationController.Current is not { IsReady: true } || _all.Count == 0)
            return;
        if (!_shadows.TryGetValue(obj, out var shadow))
        {
            // It has just come.
            shadow = Add(obj);
            UpdateNearIntersections(shadow);
            _isStale = true;
        }
        if (shadow.HasMoved)
            return;
        shadow.HasMoved = true;
        _moved.Add(shadow);
    }

    /// <summary>Other objects are in view now.</summary>
    public void CameraSortByDepth() => _isStale = true;

    /// <summary>Comes once a frame, before drawing.</summary>
    public void SortMoved()
    {
        foreach (var shadow in _moved)
        {
            shadow.HasMoved = false;
            if (shadow.Place < 0 || !shadow.Update())
                continue;
            _reaches[shadow.Place] = new QuickRect(shadow.Reach);
            UpdateNearIntersections(shadow);
            _isStale = true;
        }
        _moved.Clear();
        if (_isStale)
            AssignDepths();
    }

    public void RemoveObject(LocationObject obj)
    {
        if (!_shadows.Remove(obj, out var shadow))
            return;
        Unlink(shadow);
        var last = _all[^1];
        (_all[shadow.Place], _reaches[shadow.Place], last.Place) = (last, _reaches[^1], shadow.Place);
        _all.RemoveAt(_all.Count - 1);
        _reaches.RemoveAt(_reaches.Count - 1);
        shadow.Place = -1;
        _isStale = true;
    }

    /// <summary>Forgets the location.</summary>
    public void Clear()
    {
        _shadows.Clear();
        _all.Clear();
        _reaches.Clear();
        _moved.Clear();
        _isStale = false;
    }

    /// <summary>What an object covers and what it is compared by; null for one that isn't sorted.</summary>
    public ShadowOfObject? FindShadow(LocationObject obj) => _shadows.GetValueOrDefault(obj);

    private void Collect(LayerEnum layer)
    {
        Clear();
        foreach (var obj in LocationController.Current?.Objects ?? [])
        {
            if (obj.Layer == layer && !obj.IsDestroyed)
                Add(obj);
        }
    }

    private ShadowOfObject Add(LocationObject obj)
    {
        var shadow = new ShadowOfObject(obj) { Place = _all.Count };
        _shadows.Add(obj, shadow);
        _all.Add(shadow);
        _reaches.Add(new QuickRect(shadow.Reach));
        return shadow;
    }

    /// <summary>Every pair once, from left to right.</summary>
    private void IntersectShadows()
    {
        ShadowOfObject[] sorted = [.. _all.OrderBy(static shadow => shadow.Reach.X)];
        for (int i = 0; i < sorted.Length; i++)
        {
            var reach = sorted[i].Reach;
            for (int k = i + 1; k < sorted.Length && sorted[k].Reach.X < reach.Right; k++)
            {
                if (reach.Overlaps(sorted[k].Reach))
                    CrossCheckForClosed(sorted[i], sorted[k]);
            }
        }
    }

    private void UpdateNearIntersections(ShadowOfObject shadow)
    {
        Unlink(shadow);
        var reach = new QuickRect(shadow.Reach);
        var reaches = CollectionsMarshal.AsSpan(_reaches);
        for (int i = 0; i < reaches.Length; i++)
        {
            if (reaches[i].Overlaps(reach) && i != shadow.Place)
                CrossCheckForClosed(shadow, _all[i]);
        }
    }

    private static void CrossCheckForClosed(ShadowOfObject a, ShadowOfObject b)
    {
        var (near, far) = a.Closes(b) ? (a, b) : (b, a);
        near.ClosedObjects.Add(far);
        far.ClosedBy.Add(near);
    }

    private static void Unlink(ShadowOfObject shadow)
    {
        foreach (var far in shadow.ClosedObjects)
            far.ClosedBy.Remove(shadow);
        foreach (var near in shadow.ClosedBy)
            near.ClosedObjects.Remove(shadow);
        shadow.ClosedObjects.Clear();
        shadow.ClosedBy.Clear();
    }

    /// <summary>Objects that nobody sees keep what they had.</summary>
    private void AssignDepths()
    {
        _isStale = false;
        _ranks.Assign(_all, nearest: 0, ObjectsRoom, Camera.Main.Alive()?.View);
    }
}
