/*
 * Keeps the idle scene objects of one kind as a stack: Store resets a view and parks it under
 * home, Take hands out the last one or copies the template.
 */
namespace Match3.Infrastructure.View;

/// <summary>Views of one kind that wait for their next use.</summary>
internal sealed class ViewPool(string kind, SceneObject? template, int capacity, SceneObject home)
{
    private readonly List<SceneObject> _views = new(capacity);

    public bool HasTemplate => template.IsAlive();

    /// <summary>
    /// Store does not check this, so a caller that wants the limit kept must ask first.
    /// </summary>
    public bool IsFull => _views.Count >= capacity;

    /// <summary>The one that came back last, or a new one.</summary>
    public SceneObject Take()
    {
        if (_views.Count == 0)
            return Make();
        var view = _views[^1];
        _views.RemoveAt(_views.Count - 1);
        view.SetParent(null);
        view.Active = true;
        return view;
    }

    public void Store(SceneObject view)
    {
        _views.Add(view);
        view.Active = false;
        view.SetParent(home);
        view.LocalPosition = Vector3.Zero;
        view.LocalRotation = Quaternion.Identity;
        view.LocalScale = Vector3.One;
    }

    public void Fill(int count)
    {
        // Without a live template the loop ends before Make could throw.
        for (int i = 0; i < count && HasTemplate; i++)
            Store(Make());
    }

    private SceneObject Make() => template.Alive()?.Copy() ?? throw new InvalidOperationException($"There is no template for {kind}");
}
