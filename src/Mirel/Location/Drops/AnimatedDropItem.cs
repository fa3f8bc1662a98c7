namespace UI.Drop;

/// <summary>Shows things that come out of an object, one after the other.</summary>
public sealed class AnimatedDropItem : Component
{
    private const int IconSize = 75;

    private readonly Queue<(string Icon, Vector3 Place)> _animationActs = new();
    private bool _isAnimating;

    /// <summary>Holds the icon.</summary>
    [Authored] private SceneObject AnimObject { get; set; }

    /// <summary>Shown while something comes out.</summary>
    [Authored] private SceneObject RootObject { get; set; }

    [Authored] private ClipPlayer Anim { get; set; }

    public void Enqueue(string icon, Vector3 place)
    {
        _animationActs.Enqueue((icon, place));
        if (_isAnimating)
            return;
        _isAnimating = true;
        Loom.QueueOnMainThread(Animate());
    }

    private IEnumerator<Wait> Animate()
    {
        while (_animationActs.TryDequeue(out var act))
        {
            ImageLoader.Instance
                .CreateIconObject(new ImageSettingsVO(new TokenLibObject(act.Icon, ""), AnimObject) { isGUIItem = false, iconSize = IconSize });
            RootObject.Position = act.Place;
            RootObject.Active = true;
            yield return Anim.Play()!;
            RootObject.Active = false;
        }
        _isAnimating = false;
    }
}
