using System.Reflection;

namespace ContentBuilder.Configs;

/// <summary>
/// Which class reads which record: the one whose constant tells its path, or its folder with '/' at the end; several are
/// parted by '|'. There are records without a class.
/// </summary>
public static class RecordClasses
{
    /// <param name="records">Such as "configs/rules/bank".</param>
    public static IEnumerable<(string Record, Type Class)> Find(Assembly game, IReadOnlyCollection<string> records)
    {
        foreach (var type in game.GetTypes().Where(static type => type.GetInterface("IConfig") != null))
        {
            var constant = type.GetField("CONFIG_PATH") ?? type.GetField("CONFIG_NAME");
            foreach (var path in (constant?.GetRawConstantValue() as string)?.Split('|') ?? [])
            {
                var name = $"configs/{path}";
                foreach (var record in records.Where(record => path.EndsWith('/') ? record.StartsWith(name, StringComparison.Ordinal) : record == name))
                    yield return (record, type);
            }
        }
    }
}
