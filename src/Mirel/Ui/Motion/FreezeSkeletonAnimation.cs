namespace Kernova.UI;

/// <summary>Lets a skeleton stand still after a while of real time.</summary>
public sealed class FreezeSkeletonAnimation : Component
{
    /// <summary>In seconds.</summary>
    [Authored]
    public float Timeout { get; set; }

    protected override void OnStart() => StartRoutine(Freeze());

    private IEnumerator<Wait> Freeze()
    {
        if (Timeout > 0)
            yield return Wait.RealSeconds(Timeout);
        if (Owner.GetInChildren<Skeleton>() is { } skeleton)
            skeleton.IsFrozen = true;
    }
}
