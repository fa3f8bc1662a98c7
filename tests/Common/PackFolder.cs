using System.Text;
using Kernova.Configs.Packed;

/// <summary>Writes records into a pack as the content server does.</summary>
public static class PackFolder
{
    /// <param name="records">Full names in the pack and their JSON.</param>
    public static void Write(string folder, params (string Name, string Json)[] records) =>
        Write(folder, [.. records.Select(record => (record.Name, Encoding.UTF8.GetBytes(record.Json)))]);

    public static void Write(string folder, params (string Name, byte[] Bytes)[] records)
    {
        Directory.CreateDirectory(folder);
        var index = new PackedConfigsIndex(null);
        using var pack = File.Create(Path.Combine(folder, "Pack_0.bytes"));
        foreach (var (name, bytes) in records)
        {
            index.Add(name, new PackedConfigMetaData((int)pack.Position, bytes.Length, 0));
            pack.Write(bytes);
        }
        File.WriteAllText(Path.Combine(folder, "Index.bytes"), index.SerializeToJson());
    }
}
