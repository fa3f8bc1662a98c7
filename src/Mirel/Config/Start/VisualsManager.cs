/*
 * Finds the JSON for a visual by name and parses it, asking the downloaded update first and the
 * built-in pack second. Parsed tokens are kept by name and the same object is handed out at each
 * call, so a caller that changes one changes it for all others.
 */
using Newtonsoft.Json.Linq;

namespace Kernova.Configs;

/// <summary>How things on a location are drawn, as raw JSON. Works before the store is ready.</summary>
public sealed class VisualsManager : Singleton<VisualsManager>
{
    private const string Folder = "visuals/";

    private readonly Dictionary<string, JToken> _visualsCache = [];
    private JToken? _errorToken;

    /// <summary>Stands in for what is missing or broken.</summary>
    public JToken ErrorToken => _errorToken ??= JToken.Parse(ConfigManager.GetResourcesConfigText(Folder + "error_object")
        ?? throw new InvalidDataException("The built-in configs lack visuals/error_object."));

    public static JToken GetToken(string name, out bool isError) => Instance.GetVisualToken(name, out isError);

    public JToken GetVisualToken(string name, out bool isError)
    {
        isError = false;
        if (_visualsCache.TryGetValue(name, out var known))
            return known;
        // Parse gives null for a missing, empty or unparsable text, so a broken update falls back
        // to the built-in one.
        if ((Parse(name, ConfigManager.GetUpdatesConfigText(Folder + name)) ?? Parse(name, ConfigManager.GetResourcesConfigText(Folder + name))) is { } token)
            return _visualsCache[name] = token;
        // A failure is not kept, so the next call for this name searches again.
        isError = true;
        return ErrorToken;
    }

    private static JToken? Parse(string name, string? text)
    {
        if (string.IsNullOrEmpty(text))
            return null;
        try
        {
            return JToken.Parse(text);
        }
        catch (Exception e)
        {
            Log.Exception(e, $"Can't parse visual config '{name}'!");
            return null;
        }
    }
}
