/*
 * Moves or turns the objects that its base class selects, handing each one to the location with a
 * MoveBehavior. ExecInstruction checks the parameters, picks the target cells and starts the
 * moves. Without a wait, the run succeeds as soon as the moves are handed over. With one,
 * AutoNotify is cleared and the walks report back through OnMovingComplete, which counts
 * _movingCount down and ends the run at zero.
 */
using System.Text;
using Kernova.Utils.Math;
using Newtonsoft.Json.Linq;

namespace GameCore.Scripting.Instructions;

/// <summary>Puts objects elsewhere, lets them walk there, or turns them round. Several take one cell after another.</summary>
public class MoveInstruction : AbstractLocationChangeOperation, IInstruction
{
    /// <summary>
    /// Walks still to end in the present run; it counts down only when the instruction waits.
    /// </summary>
    private int _movingCount;

    [JsonProperty]
    public bool? Repeat { get; private set; }

    /// <summary>The script does not wait for the walk.</summary>
    [JsonProperty]
    public bool Async { get; private set; }

    [JsonProperty]
    public bool Walk { get; private set; }

    /// <summary>They walk, and find their way round what stands there.</summary>
    [JsonProperty]
    public bool Autopath { get; private set; }

    /// <summary>The cell to turn to.</summary>
    [JsonProperty, JsonConverter(typeof(Vector2IntConverter))]
    public Vector2IntSys? FlipTo { get; private set; }

    [JsonProperty, JsonConverter(typeof(Vector2IntListConverter))]
    public List<Vector2IntSys>? By { get; private set; }

    /// <summary>"speed" is how fast they walk.</summary>
    [JsonProperty]
    public JObject? Metadata { get; private set; }

    /// <summary>The object is at one certain cell at once.</summary>
    internal bool IsPut => !Walk && !Autopath && To is { Count: 1 };

    /// <summary>
    /// Null when the key is missing or holds no JSON number, so a quoted "2" is ignored.
    /// </summary>
    protected float? WalkSpeed => Metadata?["speed"] is { Type: JTokenType.Integer or JTokenType.Float } speed ? (float)speed : null;

    private bool Waits => (Walk || Autopath) && !Async;

    public override void ExecInstruction()
    {
        // The object serves many runs, and an earlier one may have left this false; the early
        // returns below rely on true to complete.
        AutoNotify = true;
        if (To is null && ToInside is null && ToObject is null && Flip is null && FlipTo is null && Transform is null)
        {
            LogError("MoveInstruction is invalid!", this);
            return;
        }
        if (By is not null)
            throw new NotImplementedException("MoveInstruction: implement 'By' destination");
        var objects = GetLimitedObjects();
        if (LocationInstance is not { } location || objects.Count == 0)
            return;
        // Count and AutoNotify are set before the first move, in case a walk reports its end
        // within the MoveObject call.
        _movingCount = objects.Count;
        AutoNotify = !Waits;
        var shared = DeterminePositions(location);
        shared.Loop = true;
        foreach (var obj in objects)
            location.MoveObject(obj, CreateMoveBehavior(Transform is null ? shared : ApplyTransformsToPoint(obj.Position)));
    }

    protected override string ToStringWithoutParenthesis(EToString flags) => new StringBuilder(base.ToStringWithoutParenthesis(flags))
        .AppendProperty(nameof(Repeat), Repeat, flags)
        .AppendFlag(nameof(Async), Async, flags)
        .AppendFlag(nameof(Walk), Walk, flags)
        .AppendFlag(nameof(Autopath), Autopath, flags)
        .AppendProperty(nameof(FlipTo), FlipTo, flags)
        .AppendProperty(nameof(By), By, flags)
        .ToString();

    private PositionsSet DeterminePositions(ILocation location)
    {
        if (To is not null)
            return PositionsSet.MakeFrom(To);
        if (ToInside is null)
            return ToObject is null ? new PositionsSet() : PositionsSet.MakeToObject(ToObject, location);
        var positions = PositionsSet.MakeFromInside(ToInside, location) ?? new PositionsSet();
        // Done only for an area; cells named in To are kept even when occupied.
        positions.RemoveBusyCells(location);
        return positions;
    }

    private PositionsSet ApplyTransformsToPoint(Vector2IntSys position)
    {
        // Steps add up: from (5, 5), the steps (1, 0) and (0, 2) give the cells (6, 5) and (6, 7).
        var cells = new List<Vector2IntSys>();
        foreach (var step in Transform!)
            cells.Add(position = new Vector2IntSys(position.X + step.X, position.Y + step.Y));
        var positions = PositionsSet.MakeFrom(cells);
        positions.Loop = true;
        return positions;
    }

    private MoveBehavior CreateMoveBehavior(PositionsSet positions)
    {
        // Read now, so that the callback carries the number of the run that started it, not of the
        // one in progress when it fires.
        int run = RunNumber;
        return new MoveBehavior
        {
            Positions = positions,
            IsAsync = Async,
            IsWalk = Walk || Autopath,
            IsAutopath = Autopath,
            WalkSpeed = WalkSpeed,
            Flip = FlipTo is null ? Flip : null,
            FlipTo = FlipTo,
            OnWalkFinished = Waits ? () => OnMovingComplete(run) : null,
        };
    }

    /// <summary>A walk that began in an earlier run counts no more.</summary>
    private void OnMovingComplete(int run)
    {
        // The run is compared first, so a late walk does not lower the count: with three objects,
        // 3 falls to 0 only at the third walk of this run.
        if (run == RunNumber && --_movingCount == 0)
            NotifySuccess();
    }
}
