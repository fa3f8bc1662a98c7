namespace Mirel.Content;

/// <summary>Keeps in memory what its object shows, and knows which picture the object was last promised.</summary>
public sealed class SpriteReference : Component
{
    private IDisposableSprite? _disposableSprite;
    private int _promises;

    /// <summary>Holds the picture of a button's state, not the one that the object shows.</summary>
    private bool _isForState;

    /// <summary>The one for what the object itself shows.</summary>
    public static SpriteReference Of(SceneObject shown)
    {
        var components = shown.Components;
        for (int i = 0; i < components.Count; i++)
        {
            if (components[i] is SpriteReference { _isForState: false } found)
                return found;
        }
        return shown.Add<SpriteReference>();
    }

    /// <summary>A new one for each state of a button.</summary>
    public static SpriteReference AddForState(SceneObject button)
    {
        var added = button.Add<SpriteReference>();
        added._isForState = true;
        return added;
    }

    /// <summary>Gives the handle before back.</summary>
    public void RememberSprite(IDisposableSprite? disposableSprite)
    {
        if (_disposableSprite == disposableSprite)
            return;
        _disposableSprite?.Dispose();
        _disposableSprite = disposableSprite;
    }

    /// <summary>Another picture is on its way to the object; those promised before come too late.</summary>
    public int Promise() => ++_promises;

    public bool IsAwaited(int promise) => promise == _promises;

    /// <summary>The object shows nothing any more and waits for nothing.</summary>
    public void Forget()
    {
        Promise();
        RememberSprite(null);
    }

    protected override void OnDestroyed() => RememberSprite(null);
}
