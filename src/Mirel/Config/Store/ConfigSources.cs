using Kernova.ABTests;
using Kernova.Configs.Packed;

namespace Kernova.Configs;

/// <summary>
/// Where the texts of configs come from, the best source first: the packs of the player's A/B tests, the downloaded update, the
/// built-in packs. Damage is reported once.
/// </summary>
internal sealed class ConfigSources(
    IABTestsProvider abTestsProvider, IConfigsUpdateNameProvider updateNameProvider, IPackedConfigsFactory packedConfigsFactory, Action<string> report)
{
    private readonly Dictionary<string, IPackedConfigs> _abTestsConfigs = [];
    private readonly HashSet<string> _trackedErrors = [];
    private IPackedConfigs? _updateConfigs;
    private IPackedConfigs? _resourceTextConfigs;
    private IPackedConfigs? _resourceBinaryConfigs;

    public bool HasUpdate => !string.IsNullOrEmpty(updateNameProvider.GetCurrentConfigsUpdateName());

    private IPackedConfigs ResourceTextConfigs =>
        _resourceTextConfigs ??= packedConfigsFactory.CreateResourcesPackedConfigs(ConfigsSysConsts.PACKED_CONFIGS_RESOURCE_FOLDER);

    private IPackedConfigs ResourceBinaryConfigs =>
        _resourceBinaryConfigs ??= packedConfigsFactory.CreateResourcesPackedConfigs(ConfigsSysConsts.PACKED_BINARY_CONFIGS_RESOURCE_FOLDER);

    /// <summary>The first active test that has the config wins; they come with the newest first.</summary>
    public string? GetABConfigText(string key, bool trackError)
    {
        string? text = null;
        string errors = "";
        foreach (var configs in GetABTestsConfigs())
        {
            bool isFound = configs.TryLoadConfig(key, out text);
            if (configs.Error.IsFilled())
                errors += $"PackPath = {configs.PackName} err = {configs.Error}\n";
            if (isFound)
                break;
        }
        if (trackError && errors.Length > 0 && _trackedErrors.Add(errors))
            report($"GetABConfigText all tests ={abTestsProvider.GetAllTestsNames()}err = {errors}");
        return text;
    }

    public string? GetUpdatesConfigText(string key, bool trackError)
    {
        if (!HasUpdate)
            return null;
        _updateConfigs ??= packedConfigsFactory.CreateFilePackedConfigs(ConfigsSysConsts.PACKED_CONFIGS_UPDATE_FOLDER);
        _updateConfigs.TryLoadConfig(key, out string? text);
        if (trackError)
            ReportOnce(_updateConfigs.Error, $"GetUpdatesConfigText updateName = {updateNameProvider.GetCurrentConfigsUpdateName()}");
        return text;
    }

    public string? GetResourcesConfigText(string key)
    {
        ResourceTextConfigs.TryLoadConfig(key, out string? text);
        ReportOnce(ResourceTextConfigs.Error, "GetResourcesConfigText");
        return text;
    }

    /// <summary>The built-in one; others have no binary form.</summary>
    public byte[]? GetBinaryConfig(string key)
    {
        ResourceBinaryConfigs.TryLoadConfigBytes(key, out byte[]? bytes);
        ReportOnce(ResourceBinaryConfigs.Error, "GetBinaryConfig");
        return bytes;
    }

    /// <summary>From all sources, best first; each is asked only when the one before did not do.</summary>
    public IEnumerable<string> FindTexts(string key)
    {
        if (GetABConfigText(key, trackError: true) is { } test)
            yield return test;
        if (GetUpdatesConfigText(key, trackError: true) is { } update)
            yield return update;
        if (GetResourcesConfigText(key) is { } builtIn)
            yield return builtIn;
    }

    /// <summary>Name of the pack that the config comes from; null when none has it.</summary>
    public string? GetProviderOf(string key) => GetABTestsConfigs()
        .Concat([_updateConfigs, _resourceBinaryConfigs, _resourceTextConfigs])
        .FirstOrDefault(configs => configs is not null && configs.TryLoadConfig(key, out string? text) && text.Length > 0)
        ?.PackName;

    /// <summary>What was downloaded may have changed.</summary>
    public void Drop()
    {
        _abTestsConfigs.Clear();
        _updateConfigs = null;
    }

    private IEnumerable<IPackedConfigs> GetABTestsConfigs()
    {
        if (!abTestsProvider.HasActiveTests())
            yield break;
        foreach (var test in abTestsProvider.GetTestsByIdDescending())
        {
            if (!_abTestsConfigs.TryGetValue(test.FilePostfix, out var configs))
            {
                string folder = Path.Combine(ConfigsSysConsts.PACKED_ABTESTS_FOLDER, test.FilePostfix);
                _abTestsConfigs[test.FilePostfix] = configs = packedConfigsFactory.CreateFilePackedConfigs(folder);
            }
            yield return configs;
        }
    }

    private void ReportOnce(string? error, string where)
    {
        if (error.IsFilled() && _trackedErrors.Add(error))
            report($"{where} err = {error}");
    }
}
