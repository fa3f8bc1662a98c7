using System.Globalization;
using ContentBuilder.Configs;
using Newtonsoft.Json.Linq;

namespace ContentBuilder.Plans;

/// <summary>
/// A file of content/places: a ground plan with a character a cell, what the characters mean, and a list of objects.
/// Lines of the plan begin with their x; along a line y counts from 0. So its lower left corner is the place's nearest cell.
/// </summary>
/// <param name="things">By their names below content/objects.</param>
public sealed class PlaceReader(string file, string name, IReadOnlyDictionary<string, Thing> things)
{
    private static readonly string[] Settings = ["zoom", "background", "tooltip"];

    private readonly JObject _config = new() { ["floors"] = new JArray(), ["topfloors"] = new JArray(), ["objects"] = new JArray(), ["fow_decor"] = new JArray() };
    private readonly List<(int Line, int X, string Cells)> _plan = [];
    private readonly Dictionary<char, Choice[]> _signs = [];
    private readonly HashSet<(string Thing, int X, int Y)> _placed = [];
    private int _line;

    /// <summary>One of these things stands there.</summary>
    private sealed record Choice((Thing Thing, bool Flip)[] OneOf);

    private int Width => _plan.Count;

    private int Depth => _plan.Count == 0 ? 0 : _plan.Max(row => row.Cells.Length);

    public ConfigRecord Read()
    {
        var objects = new List<(int Line, string Text)>();
        var section = "";
        foreach (var text in File.ReadLines(file))
        {
            _line++;
            // Among the signs '#' is one as any other.
            if (string.IsNullOrWhiteSpace(text) || text[0] == '#' || (section != "signs" && text.TrimStart()[0] == '#'))
                continue;
            if (text[0] != ' ')
                section = text.Trim() is "plan" or "signs" or "objects" ? text.Trim() : ReadSetting(text);
            else if (section == "plan")
                ReadRow(text);
            else if (section == "signs")
                ReadSign(text.Trim());
            else if (section == "objects")
                objects.Add((_line, text));
            else
                throw Error("Lines further in belong below \"plan\", \"signs\" or \"objects\".");
        }
        LayPlan();
        foreach (var (line, text) in objects)
        {
            _line = line;
            PlaceObjects(text.Trim());
        }
        return new ConfigRecord($"configs/location/{name}", file, _config);
    }

    private string ReadSetting(string text)
    {
        var words = text.Split(' ', 2, StringSplitOptions.TrimEntries);
        if (words.Length < 2 || !Settings.Contains(words[0]))
            throw Error($"\"{text.Trim()}\" is none of plan, signs, objects, nor one of {string.Join(", ", Settings)} with its value.");
        _config[words[0]] = words[0] switch
        {
            "zoom" => Number(words[1]),
            "background" => new JObject { ["uniform"] = words[1] },
            _ => words[1],
        };
        return "";
    }

    private void ReadRow(string text)
    {
        var row = text.TrimStart();
        var end = row.IndexOf(' ');
        if (end < 0)
            throw Error("A line of the plan is its x, a blank, and its cells.");
        var x = Number(row[..end]);
        if (_plan.Count > 0 && x != _plan[^1].X - 1)
            throw Error($"After line {_plan[^1].X} of the plan comes {_plan[^1].X - 1}, not {x}.");
        _plan.Add((_line, x, row[(end + 1)..].TrimEnd()));
    }

    private void ReadSign(string text)
    {
        if (text.Length < 3 || text[1] != ' ')
            throw Error("A sign is one character, a blank, and what stands there: \"c  grass | flowers + path\".");
        if (!_signs.TryAdd(text[0], [.. text[2..].Split('+').Select(ReadChoice)]))
            throw Error($"'{text[0]}' has a meaning already.");
    }

    private Choice ReadChoice(string text) => new([.. text.Split('|').Select(one =>
    {
        var words = one.Split(' ', StringSplitOptions.RemoveEmptyEntries);
        return words is [var thing] ? (Find(thing), false)
            : words is [var flipped, "flip"] ? (Find(flipped), true)
            : throw Error($"\"{one.Trim()}\" is no name of an object, nor one with \"flip\".");
    })]);

    private void LayPlan()
    {
        if (_plan.Count == 0)
            throw Error("The place has no plan.");
        _line = _plan[^1].Line;
        if (_plan[^1].X != 0)
            throw Error("The last line of the plan is that of x = 0.");
        _config["size"] = new JArray(Width, Depth);
        foreach (var (line, x, cells) in _plan)
        {
            _line = line;
            for (var y = 0; y < cells.Length; y++)
            {
                if (cells[y] == ' ')
                    continue;
                if (!_signs.TryGetValue(cells[y], out var choices))
                    throw Error($"The signs don't say what '{cells[y]}' is.");
                foreach (var choice in choices)
                {
                    var (thing, flip) = choice.OneOf[Mix(x, y) % choice.OneOf.Length];
                    Place(thing, x, y, flip);
                }
            }
        }
    }

    /// <summary>"well 12 5", several places parted by commas, "flip" behind those that are mirrored.</summary>
    private void PlaceObjects(string text)
    {
        var end = text.IndexOf(' ');
        var thing = Find(end < 0 ? text : text[..end]);
        foreach (var place in end < 0 ? [""] : text[end..].Split(','))
        {
            var words = place.Split(' ', StringSplitOptions.RemoveEmptyEntries);
            if (words is not ([_, _] or [_, _, "flip"]))
                throw Error($"\"{place.Trim()}\" is no cell: write x, y and, for a mirrored object, \"flip\".");
            Place(thing, Number(words[0]), Number(words[1]), words.Length == 3);
        }
    }

    private void Place(Thing thing, int x, int y, bool flip)
    {
        var (along, across) = flip ? (thing.Size.Y, thing.Size.X) : thing.Size;
        if (x < 0 || y < 0 || x + along > Width || y + across > Depth)
            throw Error($"{thing.Name} at {x} {y} takes {along} × {across} cells and reaches past the plan of {Width} × {Depth}.");
        if (!_placed.Add((thing.Name, x, y)))
            throw Error($"{thing.Name} stands at {x} {y} already.");
        var placement = new JObject { ["object"] = $"objects/{thing.Name}", ["position"] = new JArray(x, y) };
        if (flip)
            placement["flip"] = true;
        ((JArray)_config[thing.Layer]!).Add(placement);
    }

    /// <summary>A short name means an object of this place, else a shared one.</summary>
    private Thing Find(string thing) =>
        things.GetValueOrDefault($"{name}/{thing}") ?? things.GetValueOrDefault($"shared/{thing}") ?? things.GetValueOrDefault(thing)
        ?? throw Error($"There is no object \"{thing}\" in objects/{name} or objects/shared.");

    private int Number(string text) =>
        int.TryParse(text, NumberStyles.None, CultureInfo.InvariantCulture, out var number) ? number : throw Error($"\"{text}\" is no whole number.");

    /// <summary>Scatters choices without a pattern, and the same way in every build.</summary>
    private static int Mix(int x, int y)
    {
        var mixed = (uint)(x * 73856093 ^ y * 19349663);
        mixed = (mixed ^ mixed >> 13) * 0x5bd1e995;
        return (int)((mixed ^ mixed >> 15) & int.MaxValue);
    }

    private ContentError Error(string message) => new(file, _line, message);
}
