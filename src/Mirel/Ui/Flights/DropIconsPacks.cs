namespace UI.Drop;

/// <summary>How many pictures an amount of something makes: one for each pack of 10, of 5, of 1.</summary>
public static class DropIconsPacks
{
    private const int MAX_PACK_COUNT = 10;

    /// <returns>Names of pictures, none for an unknown item, and the one that stands in for any that is missing.</returns>
    public static (List<string> Icons, string Default) GetPackIcons(string item, int amount)
    {
        if (ConfigManager.GetConfig<JConfigResource>(item)?.Lib is not { Icon: { } icon } lib)
            return ([], "");
        string path = TokenLibObject.GetPath(icon.Swf, icon.Id);
        return lib.Packs is { Length: > 0 } packs
            ? (GetIconsForAmount(packs, path, amount), path)
            : ([.. Enumerable.Repeat(path, Math.Clamp(amount, 0, MAX_PACK_COUNT))], path);
    }

    /// <summary>The largest pack that is in an amount; its own icon for what has no packs.</summary>
    public static TokenLibObject? GetLargestPack(string item, int amount)
    {
        if (JConfigResource.Find(item)?.Lib is not { Icon: { } icon } lib)
            return null;
        int pack = lib.Packs is { } packs ? FindPack(packs, amount) : -1;
        return pack < 0 ? icon : new TokenLibObject($"{icon.Id}_{pack}", icon.Swf);
    }

    /// <param name="packs">From the smallest on.</param>
    private static List<string> GetIconsForAmount(int[] packs, string icon, int amount)
    {
        var icons = new List<string>();
        for (int left = amount, taken = 0; left > 0 && taken < MAX_PACK_COUNT; taken++)
        {
            int pack = FindPack(packs, left);
            if (pack >= 0)
                icons.Add($"{icon}_{pack}");
            left -= pack >= 0 ? packs[pack] : 1;
        }
        return icons;
    }

    /// <returns>-1 for less than the smallest.</returns>
    private static int FindPack(int[] packs, int amount) => Array.FindLastIndex(packs, size => size <= amount);
}
