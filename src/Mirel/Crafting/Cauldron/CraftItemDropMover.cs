using UI.Drop;

namespace Mirel.Drop;

/// <summary>How materials fly: first along a path of their own, then to their counter.</summary>
public sealed class CraftItemFlyingParam : DataAsset
{
    /// <summary>Curves run over the flight from 0 to 1. These two are the way from the start.</summary>
    [Authored] public Curve X { get; set; } = Curve.Empty;

    [Authored] public Curve Y { get; set; } = Curve.Empty;

    [Authored] public float PosMultiplier { get; set; } = 1;

    [Authored] public Curve Scale { get; set; } = Curve.Empty;

    [Authored] public float Duration { get; set; } = 1;

    [Authored] public float JumpZAfter { get; set; }

    /// <summary>From here on the counter draws it.</summary>
    [Authored] public float InterpolateAfter { get; set; }

    /// <summary>The flight begins again and again, for whoever adjusts it. Players never see that.</summary>
    [Authored] public bool Loop { get; set; }
}

/// <summary>A material springs up, shows itself and flies to the cauldron's counter.</summary>
public sealed class CraftItemDropMover(CraftItemFlyingParam param) : DropItemMover
{
    public const string PARAMETERS = "Location/CraftDrop";
    public const string TRAIL_ITEM = "GUI/trail_craft_item_drop";

    private const float SkippingSpeed = 10;
    private const float NearZ = -80;

    /// <summary>Several at once fan out, and none hides who has found it.</summary>
    private readonly float _side = float.Lerp(0.6f, 1, Random.Shared.NextSingle()) * (Random.Shared.Next(2) == 0 ? -1 : 1);

    private float _moveTime;

    public override bool IsComplete
    {
        get
        {
            if (param.Loop && SysConsts.IsDebug)
                _moveTime %= param.Duration;
            return _moveTime >= param.Duration;
        }
    }

    public override void Init(DropItem item, IDropTarget? target)
    {
        base.Init(item, target);
        item.TryShowTrail(TRAIL_ITEM);
    }

    public override void Move()
    {
        if (IsComplete)
            return;
        _moveTime += Time.Delta * (InterfaceNeighbours.Debug.AreAnimationsSkipped ? SkippingSpeed : 1);
        float t = MathF.Min(1, _moveTime / param.Duration);
        var own = StartPosition + new Vector3(param.X.At(t) * _side, param.Y.At(t), 0) * param.PosMultiplier;
        float drawn = Math.Clamp((_moveTime - param.InterpolateAfter) / (param.Duration - param.InterpolateAfter), 0, 1);
        var place = Vector3.Lerp(own, CalculateTargetPosition(), drawn);
        Item.Owner.LocalPosition = place with { Z = _moveTime >= param.JumpZAfter ? NearZ : StartPosition.Z };
        Item.Owner.LocalScale = new Vector3(param.Scale.At(t));
    }

    /// <summary>It is on its way already.</summary>
    public override void ForceMoving() { }
}
