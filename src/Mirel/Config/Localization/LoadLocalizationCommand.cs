using Kernova.Utils.Files;
using MessagePack;

namespace Kernova.Localizations;

/// <summary>
/// Reads the texts of the current language: the built-in table, then what the downloaded update changes in it. Without
/// any the table stays empty and keys are shown.
/// </summary>
public sealed class LoadLocalizationCommand(LocalizationType type, bool inMainThread) : AbstractThreadedCommand
{
    private Dictionary<int, string> _localesDict = [];
    private byte[]? _buildInLocalizationBytes;
    private string? _buildInLocalizationText;
    private string? _buildInError;
    private string? _updateLocalizationText;
    private string _language = "";

    private string BuildInPath => LocaleSysConsts.LOCALIZATION_RESOURCE_FOLDER + _language;

    private string UpdatePath => Path.Combine(Storage.DataFolder, ConfigsSysConsts.LOCALIZATION_UPDATE_GAME_FOLDER, _language + ".bytes");

    public static bool Has(LocalizationType flags, LocalizationType flag) => (flags & flag) == flag;

    public override void NotifyComplete()
    {
        if (!Complete)
            Localization.UpdateLocalization(_localesDict, _language);
        base.NotifyComplete();
    }

    protected override void ExecInternal()
    {
        _language = Localization.Instance.Language;
        if (Has(type, LocalizationType.BuildIn))
        {
            bool hasBytes = ResourcesFacade.LoadFromResources(
                BuildInPath + LocaleSysConsts.BINARY_LOCALIZATION_POSTFIX, out _buildInLocalizationBytes, ref _buildInError);
            bool hasText = ResourcesFacade.LoadTextFromResources(BuildInPath, out _buildInLocalizationText, ref _buildInError);
            if (!hasText && !hasBytes)
                LogError(_buildInError);
        }
        if (Has(type, LocalizationType.Update) && ConfigManager.HasUpdate && FileFacade.IsFileExists(UpdatePath))
            FileFacade.LoadTextFile(UpdatePath, out _updateLocalizationText);
        if (!inMainThread)
        {
            base.ExecInternal();
            return;
        }
        ThreadFunction();
        TerminateSafe();
    }

    protected override void ThreadFunction()
    {
        if (Has(type, LocalizationType.BuildIn))
            _localesDict = ReadBinary() ?? LocalizationCSVParser.ParseToHashDictionary(_buildInLocalizationText, BuildInPath);
        if (_updateLocalizationText is not null)
        {
            foreach (var (hash, text) in LocalizationCSVParser.ParseToHashDictionary(_updateLocalizationText, UpdatePath))
                _localesDict[hash] = text;
        }
        Success = true;
    }

    private Dictionary<int, string>? ReadBinary()
    {
        if (_buildInLocalizationBytes is null || (SysConsts.IsEditor && _buildInLocalizationText is not null))
            return null;
        try
        {
            return MessagePackSerializer.Deserialize<Dictionary<int, string>?>(_buildInLocalizationBytes);
        }
        catch (MessagePackSerializationException e)
        {
            Log.ErrorThreadSafe($"{BuildInPath}{LocaleSysConsts.BINARY_LOCALIZATION_POSTFIX} is damaged: {e.Message}");
            return null;
        }
    }
}
