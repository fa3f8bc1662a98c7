using Kernova.Utils.Math;

namespace Mirel.Location;

/// <summary>
/// Opens prices around the avatar: those few that matter most, apart from each other, and if possible only what the player can pay.
/// </summary>
public sealed class RevealEnergyByAvatar(ObjectBubbles bubbles) : IEnergyReveal
{
    /// <summary>In cells.</summary>
    private const int MAX_DISTANCE = 3;

    private const int MAX_REVEALED = 4;
    private const string QuestTag = "obj_quest";
    private const string MobTag = "mob";
    private const string TrashTag = "trash";

    private List<LocationObject> _focusObjects = [];
    private bool _isInitialized;
    private bool _isPendingUpdate;

    public enum Priority
    {
        None = 0,
        Trash = 1,
        Mob = 2,
        QuestObject = 3,

        /// <summary>At any distance.</summary>
        AlwaysExpand = 4,
    }

    /// <summary>Something around has changed. However much it is, the prices are chosen once, in the next frame.</summary>
    public void Update()
    {
        if (!_isInitialized)
        {
            _isInitialized = true;
            PanelsVisiblityManager.Instance.OnActivityChange += _ => Update();
            TalkAsyncController.Instance.SpeakersChanged += Update;
        }
        if (_isPendingUpdate)
            return;
        _isPendingUpdate = true;
        Loom.QueueOnMainThread(() =>
        {
            _isPendingUpdate = false;
            if (LocationController.Current is { } location)
                Reveal(location);
        });
    }

    public void Clear() => _focusObjects.Clear();

    public Priority GetObjectPriority(LocationObject obj) =>
        bubbles.Get(obj) is { NeedExpandWithHud: true } or { HaveTipicon: true } ? Priority.AlwaysExpand
        : obj.Tags.Contains(QuestTag) ? Priority.QuestObject
        : obj.IsMob || obj.Tags.Contains(MobTag) ? Priority.Mob
        : obj.Tags.Contains(TrashTag) ? Priority.Trash
        : Priority.None;

    /// <summary>In steps along the cells, to the nearest one of its footprint.</summary>
    public static int GetDistanceToObject(LocationObject obj, Vector2IntSys avatarCell)
    {
        var last = obj.Position + obj.Size - Vector2IntSys.One;
        return Math.Abs(Math.Clamp(avatarCell.X, obj.Position.X, last.X) - avatarCell.X)
            + Math.Abs(Math.Clamp(avatarCell.Y, obj.Position.Y, last.Y) - avatarCell.Y);
    }

    /// <param name="candidates">The most important ones first.</param>
    public static List<LocationObject> GetObjectsToExpand(List<EnergyUnit> candidates, int energy)
    {
        // One price tells the player what energy is needed for.
        if (!candidates.Exists(unit => unit.Cost > 0 && unit.Cost <= energy))
            return candidates.Find(unit => unit.Cost > energy) is { } hint ? [hint.Object] : [];
        var chosen = new List<EnergyUnit>();
        foreach (var unit in candidates)
        {
            if (unit.Cost <= energy && chosen.Count < MAX_REVEALED && !chosen.Exists(other => IsNearby(unit.Object, other.Object)))
                chosen.Add(unit);
        }
        return chosen.ConvertAll(static unit => unit.Object);
    }

    private void Reveal(LocationController location)
    {
        List<LocationObject> chosen = [];
        // Whoever taps an object or is led to it wants to see its price, not those around. What the avatar says would cover them.
        if (!LocationObjectsList.HasObjectsWithTouchFocus()
            && location.Interactor.Guided is null
            && location.Avatar.GetAvatarObject() is { } avatar
            && !TalkAsyncController.Instance.IsSpeaking(avatar))
        {
            var candidates = GetEnergyNearAvatar(location, avatar.Position);
            candidates.Sort();
            chosen = GetObjectsToExpand(candidates, PortfolioManager.Instance.ItemsCount(PortfolioManager.RESOURCES_ENERGY));
        }
        foreach (var obj in _focusObjects)
        {
            if (!obj.IsDestroyed && !chosen.Contains(obj))
                bubbles.Get(obj).SetExpandByAvatar(false);
        }
        _focusObjects = chosen;
        List<Rect> taken = [.. bubbles.SignPlaces];
        foreach (var obj in chosen)
        {
            var bubble = bubbles.Get(obj);
            bubble.SetExpandByAvatar(PanelsVisiblityManager.Instance.IsActive);
            if (bubble.PricePlace is not { } place)
                continue;
            // Only an open price knows how wide it is. It shows a little later.
            if (taken.Exists(place.Overlaps))
                bubble.SetExpandByAvatar(false);
            else
                taken.Add(place);
        }
    }

    private List<EnergyUnit> GetEnergyNearAvatar(LocationController location, Vector2IntSys avatarCell)
    {
        var candidates = new List<EnergyUnit>();
        foreach (var obj in location.Objects)
        {
            if (obj.Layer != LayerEnum.OBJECTS || obj.IsDestroyed || obj.IsLockedByMob || GetObjectPriority(obj) is not (var priority and not Priority.None))
                continue;
            int distance = GetDistanceToObject(obj, avatarCell);
            int cost = obj.State.GetInteractionEnergyCost;
            if (priority != Priority.AlwaysExpand && (distance > MAX_DISTANCE || cost == 0 || location.Interactor.GetAvatarPathTo(obj) is null))
                continue;
            if (cost != 0 || bubbles.Get(obj).HaveTipicon)
                candidates.Add(new EnergyUnit(obj, distance, priority, cost));
        }
        return candidates;
    }

    /// <summary>They touch, corners included.</summary>
    private static bool IsNearby(LocationObject a, LocationObject b) =>
        b.Position.X <= a.Position.X + a.Size.X && a.Position.X <= b.Position.X + b.Size.X
        && b.Position.Y <= a.Position.Y + a.Size.Y && a.Position.Y <= b.Position.Y + b.Size.Y;

    /// <summary>An object whose price may open. The most important one comes first.</summary>
    public sealed record EnergyUnit(LocationObject Object, int Distance, Priority Priority, int Cost) : IComparable<EnergyUnit>
    {
        public int CompareTo(EnergyUnit? other) => other is null ? -1 : Rank.CompareTo(other.Rank);

        private (int, int, int, int, int) Rank =>
            (-(int)Priority, Priority == Priority.Trash ? -Cost : 0, Distance, -Object.Position.X, -Object.Position.Y);

        public override string ToString() => $"{{{Object.ShortName}, dist: {Distance}, cost: {Cost}, prior: {Priority}}}";
    }
}
