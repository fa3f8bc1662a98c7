using System.Reflection;
using System.Text;
using Newtonsoft.Json.Linq;

namespace ContentBuilder.Configs;

/// <summary>Reads the records of a variant among those of the game that it is for, as strictly as the build reads the game's own.</summary>
public static class VariantCheck
{
    /// <param name="content">As it lies beside the game. Its pictures lie in sheets there, so nobody asks for those that records name.</param>
    /// <exception cref="AggregateException">All mistakes that were found.</exception>
    public static void Run(Workshop variant, string content, Assembly game)
    {
        var own = ConfigSources.Read(variant).ToDictionary(static record => record.Name);
        var pack = ConfigPack.FilesIn(content)[0];
        var others = ConfigPack.Read(content).Where(record => !own.ContainsKey(record.Key))
            .Select(record => new ConfigRecord(record.Key, pack, JToken.Parse(Encoding.UTF8.GetString(record.Value))));
        ConfigRecord[] records = [.. own.Values, .. others];
        ContentError[] errors = [.. new RecordCheck(records, pictures: null).Run(game).Concat(new ScriptCheck(records).Run(game)).Where(error => error.File != pack)];
        if (errors.Length > 0)
            throw new AggregateException(errors);
    }
}
