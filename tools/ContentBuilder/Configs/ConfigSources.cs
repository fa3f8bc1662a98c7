using ContentBuilder.Plans;
using Newtonsoft.Json;
using Newtonsoft.Json.Linq;

namespace ContentBuilder.Configs;

/// <summary>All that becomes a record of the game: the JSON files as they are, things and places translated.</summary>
public static class ConfigSources
{
    public static string[] Files(Workshop workshop) =>
    [
        .. workshop.Files("configs", "*.json"), .. workshop.Files("visuals", "*.json"),
        .. workshop.Files("objects", "*.json"), .. workshop.Files("places", "*.place"),
    ];

    /// <exception cref="AggregateException">All mistakes that were found.</exception>
    public static List<ConfigRecord> Read(Workshop workshop)
    {
        var errors = new List<ContentError>();
        var records = new List<ConfigRecord>();
        foreach (var folder in (ReadOnlySpan<string>)["configs", "visuals"])
            foreach (var file in workshop.Files(folder, "*.json"))
                Try(() =>
                {
                    // The game expects a list or an entry there.
                    if ((ConfigRecord.Parse(file) as JContainer)?.Descendants().FirstOrDefault(static token => token.Type == JTokenType.Null) is IJsonLineInfo gap)
                        throw new ContentError(file, gap.LineNumber, "Leave out what is null.");
                    records.Add(new ConfigRecord($"{folder}/{workshop.NameOf(file, folder)}", file));
                });

        var things = new Dictionary<string, Thing>();
        var pictures = new PictureSizes(workshop);
        foreach (var file in workshop.Files("objects", "*.json"))
            Try(() =>
            {
                var thing = Thing.Read(workshop.NameOf(file, "objects"), file, pictures);
                things.Add(thing.Name, thing);
                records.AddRange(thing.Records);
            });
        foreach (var file in workshop.Files("places", "*.place"))
            Try(() => records.Add(new PlaceReader(file, workshop.NameOf(file, "places"), things).Read()));

        foreach (var twice in records.GroupBy(record => record.Name).Where(group => group.Count() > 1))
            errors.Add(new ContentError(twice.Last().File, 0, $"{twice.First().File} makes \"{twice.Key}\", too."));
        return errors.Count > 0 ? throw new AggregateException(errors) : records;

        void Try(Action read)
        {
            try
            {
                read();
            }
            catch (ContentError error)
            {
                errors.Add(error);
            }
        }
    }
}
