using System.Reflection;
using Mirel.Location;
using Newtonsoft.Json.Serialization;

namespace Persistence.Tests;

/// <summary>
/// The names by which saves know what players have: whoever renames one takes it from all of them. After a new one, copy what the test
/// has written into <c>SavedNames.txt</c>.
/// </summary>
public sealed class SavedNamesTests : IDisposable
{
    private const string Known = "SavedNames.txt";

    private static readonly DefaultContractResolver Forms = new();

    public void Dispose() => Directory.Delete(Storage.DataFolder, recursive: true);

    [Fact]
    public void What_players_have_keeps_its_name()
    {
        var names = new SortedSet<string>(StringComparer.Ordinal);
        using (new Run())
        {
            foreach (var entry in typeof(SaveFacade).GetProperties(BindingFlags.Static | BindingFlags.Public).Select(static property => property.GetValue(null)).OfType<IMirelEntry>())
                Add(entry.GetName(), entry.GetType().GetProperty("Data")!.PropertyType, []);
        }
        // Each has an entry of its own.
        Add("locations/*", typeof(TokenCachedLocation), []);

        string[] known = File.ReadAllLines(SourceTree.Path("tests/Persistence.Tests/" + Known));
        if (!names.SequenceEqual(known))
            File.WriteAllLines(Path.Combine(AppContext.BaseDirectory, Known), names);
        Assert.Equal(known, names);

        void Add(string name, Type type, Type[] around)
        {
            switch (Forms.ResolveContract(type))
            {
                case JsonObjectContract { Properties.Count: > 0 } record when !around.Contains(type):
                    foreach (var member in record.Properties.Where(static member => !member.Ignored))
                        Add($"{name} {member.PropertyName}", member.PropertyType!, [.. around, type]);
                    break;
                case JsonDictionaryContract map:
                    Add(name + " *", map.DictionaryValueType!, around);
                    break;
                case JsonArrayContract list:
                    Add(name, list.CollectionItemType!, around);
                    break;
                default:
                    names.Add(name);
                    break;
            }
        }
    }
}
