using System.Text.RegularExpressions;

namespace Common;

/// <summary>
/// Texts, pictures and buttons of open windows and of a level's display, each with its place in the tree. What counts or runs down looks the
/// same at any number.
/// </summary>
public static partial class PlayerView
{
    private static readonly string[] Roots = ["Interface/Canvas/Common/", "Interface/Canvas/OnTop/", "Interface/Canvas/OwnCanvases/LevelDisplay/"];

    /// <summary>Live events and quests go on meanwhile, stories are new only once, and only wide windows have lines between targets.</summary>
    private static readonly string[] Changing = ["BeanTree", "MagicScroll", "Teapot", "/Events/", "/Quest/", "/Navigation/", "Second/Line", "Third/Line", "Fourth/Line"];

    /// <summary>What is paler or smaller can't be made out.</summary>
    private const float Least = 0.1f;

    private const int Glances = 12;
    private const int FramesBetweenGlances = 7;

    /// <summary>What blinks and turns shows all of itself in a while.</summary>
    /// <param name="step">Lets a frame pass.</param>
    public static SortedSet<string> Watch(Action step)
    {
        var seen = Take();
        for (int frame = 1; frame <= Glances * FramesBetweenGlances; frame++)
        {
            step();
            if (frame % FramesBetweenGlances == 0)
                seen.UnionWith(Take());
        }
        return seen;
    }

    public static SortedSet<string> Take() => [.. Game.Current.Scenes.FindAll<Graphic>().Select(Describe).OfType<string>()];

    public static string WindowOf(string seen) => string.Join('/', seen.Split('/').Take(4));

    private static string? Describe(Graphic graphic)
    {
        if (!graphic.Owner.ActiveInTree || graphic.Owner.Path is var path && (!Array.Exists(Roots, path.StartsWith) || Array.Exists(Changing, path.Contains)))
            return null;
        string? what = graphic switch
        {
            Text { Value.Length: > 0 } text => $"\"{Numbers().Replace(text.Value, "#")}\"",
            Image { Sprite: { } picture } => picture.Name,
            _ => null,
        };
        return what is not null && IsSeen(graphic) ? $"{path}: {what}{(graphic.Get<Button>() is { Interactable: false } ? " (off)" : "")}" : null;
    }

    private static bool IsSeen(Graphic graphic)
    {
        if (!graphic.Enabled)
            return false;
        float alpha = graphic.Alpha, scale = 1;
        for (var owner = graphic.Owner; owner is not null; owner = owner.Parent)
        {
            alpha *= owner.Get<AlphaGroup>()?.Alpha ?? 1;
            scale *= owner.LocalScale.X;
        }
        return alpha > Least && Math.Abs(scale) > Least;
    }

    [GeneratedRegex(@"\d+([.,:  ]\d+)*")]
    private static partial Regex Numbers();
}
