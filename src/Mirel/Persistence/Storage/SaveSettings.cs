namespace Kernova.Saves;

/// <param name="header">First thing in every save file; a file with another one is refused.</param>
/// <param name="maxEntrySize">In bytes, after compression.</param>
/// <param name="devSavePathFunc">Lets developers load another file than the player's.</param>
public sealed class SaveSettings(string header = "mirel_save_format", int maxEntrySize = 150_000, Func<string?>? devSavePathFunc = null)
{
    public string Header { get; } = header;

    public int MaxEntrySize { get; } = maxEntrySize;

    public Func<string?>? DevSavePathFunc { get; } = devSavePathFunc;
}
