using MessagePack;

namespace Mirel.Persistence;

/// <summary>What becomes of saves that an older version of the game has written.</summary>
[MessagePackObject]
[method: JsonConstructor, SerializationConstructor]
public sealed class SaveMigrationConfig(
    [JsonProperty("skip_mainline_from_versions")] List<string>? skipMainlineFromVersions,
    [JsonProperty("fix_mainline_questlines")] Dictionary<string, MainlineQuestlineFix>? fixMainlineClusters,
    [JsonProperty("start_m3_level_after_drop")] int startM3LevelAfterMigration,
    [JsonProperty("questlines_completion_version")] string? questlinesMigrationVersion,
    [JsonProperty("questlines_completion_rules")] List<QuestlinesCompletionRules>? questlinesMigrationRules,
    [JsonProperty("closed_ab_tests")] List<string>? closedABTests) : JConfigPure(null, false)
{
    public const string CONFIG_PATH = "rules/save_migration_config";

    /// <summary>Players who come from these go on with the next main questline.</summary>
    [Key(0), JsonProperty("skip_mainline_from_versions")]
    public List<string> SkipMainlineFromVersions { get; } = skipMainlineFromVersions ?? [];

    /// <summary>Looked at in every start: whoever has a record of the questline has others completed.</summary>
    [Key(1), JsonProperty("fix_mainline_questlines")]
    public Dictionary<string, MainlineQuestlineFix>? FixMainlineClusters { get; } = fixMainlineClusters;

    [Key(2), JsonProperty("start_m3_level_after_drop")]
    public int StartM3LevelAfterMigration { get; } = startM3LevelAfterMigration;

    /// <summary>The rules below are for saves of versions before this one.</summary>
    [Key(3), JsonProperty("questlines_completion_version")]
    public string? QuestlinesMigrationVersion { get; } = questlinesMigrationVersion;

    [Key(4), JsonProperty("questlines_completion_rules")]
    public List<QuestlinesCompletionRules>? QuestlinesMigrationRules { get; } = questlinesMigrationRules;

    [Key(5), JsonProperty("closed_ab_tests")]
    public List<string>? ClosedABTests { get; } = closedABTests;
}

[MessagePackObject]
[method: JsonConstructor, SerializationConstructor]
public sealed class MainlineQuestlineFix([JsonProperty("end_questlines")] List<string>? questlinesToComplete) : TokenBase
{
    [Key(0), JsonProperty("end_questlines")]
    public List<string>? QuestlinesToComplete { get; } = questlinesToComplete;
}

/// <summary>A questline that takes the place of others.</summary>
[MessagePackObject]
[method: JsonConstructor, SerializationConstructor]
public sealed class QuestlinesCompletionRules(
    [JsonProperty("new_name")] string newName,
    [JsonProperty("old_names")] string[]? oldNames,
    [JsonProperty("ab_tests")] string[]? abTests,
    [JsonProperty("start_m3Level")] int startM3Level,
    [JsonProperty("message")] TokenMigrationMessage? message) : TokenBase
{
    [Key(0), JsonProperty("new_name")]
    public string NewName { get; } = newName;

    [Key(1), JsonProperty("old_names")]
    public string[] OldNames { get; } = oldNames ?? [];

    /// <summary>Only for players in one of them; empty for all.</summary>
    [Key(2), JsonProperty("ab_tests")]
    public string[] AbTests { get; } = abTests ?? [];

    [Key(3), JsonProperty("start_m3Level")]
    public int StartM3Level { get; } = startM3Level;

    /// <summary>For whoever was in the middle of an old one.</summary>
    [Key(4), JsonProperty("message")]
    public TokenMigrationMessage? Message { get; } = message;

    public override string ToString() => $"{{ old names: [{string.Join(',', OldNames)}], ab-tests: [{string.Join(',', AbTests)}], to: {NewName}}}";
}
