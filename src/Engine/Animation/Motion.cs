namespace Engine;

/// <summary>A component that moves by itself once a frame, after the routines and before the late callbacks.</summary>
internal interface IMoving
{
    void Move();
}

/// <summary>All that moves by itself: first clips and skeletons, then animators, which look at where those stand, then what follows bones.</summary>
internal sealed class Motion
{
    private readonly CallbackList[] _lists = [new(Moments.None), new(Moments.None), new(Moments.None)];

    public void Add(Component component) => ListOf(component).Add(component);

    public void Remove(Component component) => ListOf(component).Remove(component);

    public void Frame()
    {
        foreach (var list in _lists)
            list.Run(static c => ((IMoving)c).Move());
    }

    private CallbackList ListOf(Component component) => _lists[component is StateAnimator ? 1 : component is BoneFollower ? 2 : 0];
}
