/*
 * Fills empty template fields by reflection, turning field names into asset names. FindTheRest
 * walks the public fields, goes down into the nested groups, and then fills the masks by size.
 * Values already set are kept, and renaming a public field changes the asset it looks for.
 */
using System.Reflection;
using System.Text.RegularExpressions;

namespace Match3.Infrastructure.View;

public sealed partial class M3ViewPrefabs
{
    private const string Folder = "match3/";
    private const string EffectsFolder = "match3/effects/";

    /// <summary>
    /// Finds by its name what the file leaves out: Box is match3/box, the amber with two lives match3/amber-2, DarknessBorders.BorderSide
    /// match3/darkness-borders/border-side. Effects can lie in match3/effects.
    /// </summary>
    public M3ViewPrefabs FindTheRest()
    {
        FindIn(this, "");
        // Runs in index order, so the masks line up with the sizes: index 2 is mask-1x2.
        for (int i = 0; i < MasksSizesOrder.Length; i++)
            Put(Masks, i, $"mask-{MasksSizesOrder[i].x}x{MasksSizesOrder[i].y}");
        return this;
    }

    private static void FindIn(object parts, string path)
    {
        foreach (var field in parts.GetType().GetFields(BindingFlags.Instance | BindingFlags.Public))
        {
            // BoardCells.PaintPink becomes board-cells/paint-pink.
            string name = path + Camel().Replace(field.Name, "-$0").ToLowerInvariant();
            switch (field.GetValue(parts))
            {
                case null when field.FieldType == typeof(SceneObject):
                    field.SetValue(parts, Find(name));
                    break;
                case List<SceneObject?> { Count: 0 } byLives when field.Name != nameof(Masks):
                    // Ambers asks for amber-1, then amber-2, and stops at the first name missing,
                    // so a gap hides all later ones.
                    while (Find($"{name.TrimEnd('s')}-{byLives.Count + 1}") is { } next)
                        byLives.Add(next);
                    break;
                case { } group when group.GetType().DeclaringType == typeof(M3ViewPrefabs):
                    FindIn(group, name + "/");
                    break;
            }
        }
    }

    private static void Put(List<SceneObject?> list, int index, string name)
    {
        // A failed search still adds null, which keeps later masks at their own index.
        if (list.Count <= index)
            list.Add(Find(name));
    }

    private static SceneObject? Find(string name) => Assets.Get<SceneObject>(Folder + name) ?? Assets.Get<SceneObject>(EffectsFolder + name);

    /// <summary>
    /// A capital at the start or after an underscore gets no hyphen.
    /// </summary>
    [GeneratedRegex("(?<!^)(?<!_)[A-Z]")]
    private static partial Regex Camel();
}
