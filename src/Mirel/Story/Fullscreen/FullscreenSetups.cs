using Kernova.UI.Setup;

namespace UI.Setup.Message;

/// <summary>Something that plays over the whole screen and goes by itself.</summary>
public abstract class FullscreenElement(string name, Action? onFinished) : AbstractWindow, ISkippable
{
    public string Name { get; } = name;

    public Action? OnFinished { get; } = onFinished;

    public void Skip() => OnFinished?.Invoke();
}

public sealed class Chapter(ComixChapterData data, Action? onFinished) : FullscreenElement(data.MessageKey, onFinished)
{
    public float Speed { get; } = data.Speed;

    public static Chapter Create(ComixChapterData data, Action<string?, IUIInstructionPresenter?> onComplete) => new(data, () => onComplete(null, null));
}

/// <summary>Pictures of the group "comix_shots", one after the other.</summary>
public sealed class FullscreenPicture(string[]? pictures, Action? onFinished) : AbstractWindow, ISkippable
{
    public string[] Pictures { get; } = pictures ?? [];

    public Action? OnFinished { get; } = onFinished;

    public static FullscreenPicture Create(string[]? pictures, Action? onFinished) => new(pictures, onFinished);

    public void Skip() => OnFinished?.Invoke();
}

/// <summary>A template with an <see cref="Kernova.UI.EffectLifetime"/>.</summary>
public sealed class FullscreenPrefabEffect(string name, Action? onFinished) : FullscreenElement(name, onFinished)
{
    public static FullscreenPrefabEffect Create(string name, Action? onFinished) => new(name, onFinished);
}

/// <summary>The first animation of a skeleton.</summary>
public sealed class FullscreenSpineEffect(string name, Action? onFinished) : FullscreenElement(name, onFinished)
{
    public static FullscreenSpineEffect Create(string name, Action? onFinished) => new(name, onFinished);
}
