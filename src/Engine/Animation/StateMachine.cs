using System.Globalization;
using System.Text.RegularExpressions;
using Newtonsoft.Json;
using Newtonsoft.Json.Linq;

namespace Engine;

/// <summary>
/// States and the ways between them: <code>
/// { "triggers": ["in", "out"], "values": { "Show": false, "items_count": 0 },
///   "states": {
///     "hidden": {},
///     "in": { "clip": "ui/panel-in" },
///     "idle": { "animation": "idle", "loop": true, "speed": 0.8 } },
///   "transitions": [
///     ["hidden", "in", "in"], ["in", "idle", "end"],
///     ["*", "hidden", "out"], ["idle", "in", "Show, items_count > 2"] ] }
/// </code>
/// The first state is the one it starts in. A state plays a clip on the animator's object or an animation of its skeleton.
/// A transition goes from a state, or from any ("*"), to another one once all its conditions hold: a trigger, a switch or
/// its opposite ("!Show"), a number compared with another, or the end of what the state plays ("end").
/// </summary>
public sealed partial class StateMachine
{
    private readonly Dictionary<string, int> _parameters = [];

    public required string Name { get; init; }

    public IReadOnlyList<State> States { get; private init; } = [];

    internal IReadOnlyList<Transition> Transitions { get; private init; } = [];

    internal int[] StartValues { get; private init; } = [];

    internal int TriggerCount { get; private init; }

    internal static StateMachine Read(AssetFile file) =>
        Read(file.ReadText(), file.Name, path => (Clip?)Assets.Resolve(typeof(Clip), path, file.Package));

    public static StateMachine Read(string json, string name, Func<string, Clip?> findClip)
    {
        try
        {
            return Read(JObject.Parse(json), name, findClip);
        }
        catch (Exception e) when (e is JsonException or InvalidCastException or ArgumentException or NullReferenceException)
        {
            throw new FormatException($"States {name}: {e.Message}", e);
        }
    }

    internal State Find(string name) => States.FirstOrDefault(s => s.Name == name) ?? throw new FormatException($"States {Name}: there is no state {name}.");

    /// <summary>Triggers come first, then switches and numbers; −1 for an unknown name.</summary>
    internal int IndexOf(string parameter) => _parameters.GetValueOrDefault(parameter, -1);

    private static StateMachine Read(JObject json, string name, Func<string, Clip?> findClip)
    {
        string[] triggers = [.. (json["triggers"] ?? new JArray()).Select(t => (string)t!)];
        var values = json["values"] as JObject ?? [];
        var machine = new StateMachine
        {
            Name = name,
            TriggerCount = triggers.Length,
            StartValues = [.. triggers.Select(_ => 0), .. values.Properties().Select(p => (int)p.Value)],
            States = [.. ((JObject)json["states"]!).Properties().Select(p => ReadState(p.Name, (JObject)p.Value, name, findClip))],
            Transitions = new List<Transition>(),
        };
        if (machine.States.Count == 0)
            throw new FormatException($"States {name}: there are none.");
        foreach (string parameter in triggers.Concat(values.Properties().Select(p => p.Name)))
            machine._parameters.Add(parameter, machine._parameters.Count);
        foreach (var line in json["transitions"] ?? new JArray())
        {
            string from = (string)line[0]!;
            string[] conditions = ((string)line[2]!).Split(',', StringSplitOptions.TrimEntries);
            ((List<Transition>)machine.Transitions).Add(new Transition(
                from == "*" ? null : machine.Find(from), machine.Find((string)line[1]!), [.. conditions.Select(machine.ReadCondition)]));
        }
        return machine;
    }

    private static State ReadState(string name, JObject json, string machine, Func<string, Clip?> findClip)
    {
        var clip = (string?)json["clip"] is { } path
            ? findClip(path) ?? throw new FormatException($"States {machine}: there is no clip {path}.")
            : null;
        return new State(name, clip, (string?)json["animation"], (float?)json["speed"] ?? 1, (bool?)json["loop"]);
    }

    private Condition ReadCondition(string text)
    {
        if (text == "end")
            return new Condition(-1, Comparison.End, 0);
        var parts = ConditionPattern().Match(text);
        int parameter = IndexOf(parts.Groups["name"].Value);
        if (parameter < 0)
            throw new FormatException($"States {Name}: \"{text}\" is no condition; triggers and values have to be listed.");
        if (parameter < TriggerCount)
            return new Condition(parameter, Comparison.Trigger, 0);
        bool compares = parts.Groups["sign"].Success;
        var comparison = parts.Groups["sign"].Value switch
        {
            "<" => Comparison.Less,
            ">" => Comparison.More,
            "=" => Comparison.Equal,
            _ => parts.Groups["not"].Success ? Comparison.Equal : Comparison.Other,
        };
        return new Condition(parameter, comparison, compares ? int.Parse(parts.Groups["number"].Value, CultureInfo.InvariantCulture) : 0);
    }

    [GeneratedRegex(@"^(?<not>!)?(?<name>\w+)( *(?<sign>!=|[<>=]) *(?<number>-?\d+))?$")]
    private static partial Regex ConditionPattern();
}

/// <param name="Loop">Null leaves it to the clip.</param>
public sealed record State(string Name, Clip? Clip, string? Animation, float Speed, bool? Loop);

internal sealed record Transition(State? From, State To, Condition[] Conditions);

internal enum Comparison
{
    Trigger,
    Equal,
    Other,
    Less,
    More,
    End,
}

internal readonly record struct Condition(int Parameter, Comparison Comparison, int Number);
