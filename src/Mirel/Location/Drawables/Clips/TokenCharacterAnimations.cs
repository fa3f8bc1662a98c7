using Newtonsoft.Json.Linq;

namespace Mirel.Location.Drawables;

/// <summary>The clips of one thing that a figure does, by where it looks. Not every direction needs one.</summary>
public sealed record ActionAnimations(CharacterAnimation ActionName, IReadOnlyDictionary<DirectionEnum, string> Values);

/// <summary>All that a figure can do: <c>"animations": { "walk": { "LowerLeft": "people/avatar/lower-left/walk" } }</c>.</summary>
public sealed class TokenCharacterAnimations(JToken json) : TokenBase
{
    public IReadOnlyList<ActionAnimations> Animations { get; } =
    [
        .. json.ToObject<Dictionary<CharacterAnimation, Dictionary<DirectionEnum, string>>>()!.Select(
            static action => new ActionAnimations(action.Key, action.Value)),
    ];
}
