using System.Reflection;
using System.Text;
using MessagePack;
using Newtonsoft.Json;

namespace ContentBuilder.Configs;

/// <summary>
/// Packs records once more, in the form that the game reads fastest: all whose class says how. One that would lose something
/// on the way stays to the text pack, which has them all.
/// </summary>
public static class BinaryPack
{
    private const string Registration = "MessagePackSys.Resolvers.MessagePackRegistrator";

    /// <param name="texts">The records of the text pack, by name.</param>
    public static void Build(Assembly game, IReadOnlyDictionary<string, byte[]> texts, Written written)
    {
        dynamic registration = Activator.CreateInstance(game.GetType(Registration, throwOnError: true)!)!;
        registration.RegisterTypes();
        var index = new SortedDictionary<string, SortedDictionary<string, int[]>>(StringComparer.Ordinal);
        using var pack = written.Create("PacksBinary/Pack_0.bytes");
        foreach (var (name, type) in FindPackable(game, [.. texts.Keys]).OrderBy(static record => record.Name, StringComparer.Ordinal))
        {
            var record = JsonConvert.DeserializeObject(Encoding.UTF8.GetString(texts[name]), type);
            var bytes = MessagePackSerializer.Serialize(type, record);
            if (Likeness.FindDifference(record, MessagePackSerializer.Deserialize(type, bytes)) is { } lost)
            {
                Console.WriteLine($"{name} stays text: packed it would lose {lost}.");
                continue;
            }
            var slash = name.LastIndexOf('/');
            if (!index.TryGetValue(name[..slash], out var folder))
                index[name[..slash]] = folder = new(StringComparer.Ordinal);
            folder.Add(name[(slash + 1)..], [(int)pack.Position, bytes.Length, 0]);
            pack.Write(bytes);
        }
        File.WriteAllBytes(written.PathOf("PacksBinary/IndexBinary.bytes"), MessagePackSerializer.Serialize(new[] { index }, MessagePackSerializerOptions.Standard));
    }

    /// <summary>Where two classes read the same record, its bytes would fit only one of them.</summary>
    private static IEnumerable<(string Name, Type Class)> FindPackable(Assembly game, IReadOnlyCollection<string> names) =>
        from known in RecordClasses.Find(game, names)
        group known.Class by known.Record into classes
        where classes.Count() == 1 && classes.First().IsDefined(typeof(MessagePackObjectAttribute), inherit: false)
        select (classes.Key, classes.First());
}
