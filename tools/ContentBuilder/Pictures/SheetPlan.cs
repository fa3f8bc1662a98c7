using System.Text.Json;

namespace ContentBuilder.Pictures;

/// <summary>
/// The pictures of a folder of art, or a single one, lie in the sheet for which art/sheets.json names them, all others in the main one, with the fonts.
/// The game reads a sheet when it shows the first of its pictures.
/// </summary>
public sealed class SheetPlan
{
    public const string Main = "atlas";

    private readonly Dictionary<string, string> _sheets = [];

    /// <param name="file">Lists the folders and pictures of each sheet.</param>
    public SheetPlan(string? file)
    {
        if (file is null)
            return;
        try
        {
            using var plan = JsonDocument.Parse(File.ReadAllText(file));
            foreach (var sheet in plan.RootElement.EnumerateObject())
                foreach (var name in sheet.Value.EnumerateArray().Select(static name => name.GetString()!))
                {
                    var path = Path.Combine(Path.GetDirectoryName(file)!, name);
                    if (!Directory.Exists(path) && !File.Exists(path + ".svg"))
                        throw new ContentError(file, 0, $"There is no folder or picture \"{name}\".");
                    _sheets.Add(name, sheet.Name);
                }
        }
        catch (Exception error) when (error is JsonException or ArgumentException or InvalidOperationException)
        {
            throw new ContentError(file, (int)((error as JsonException)?.LineNumber + 1 ?? 0), error.Message);
        }
    }

    /// <param name="name">Of a picture or a folder; of listed folders the innermost one counts.</param>
    public string SheetOf(string name) =>
        _sheets.TryGetValue(name, out var sheet) ? sheet
        : name.LastIndexOf('/') is > 0 and var end ? SheetOf(name[..end])
        : Main;
}
