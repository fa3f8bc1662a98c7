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
    private BuiltInTable? _builtIn;
    private string? _updateLocalizationText;
    private string _language = "";

    private string UpdatePath => Path.Combine(Storage.DataFolder, ConfigsSysConsts.LOCALIZATION_UPDATE_GAME_FOLDER, _language + ".bytes");

    /// <summary>The texts of any language that the game came with.</summary>
    public static Dictionary<int, string> ReadBuiltIn(string language) => BuiltInTable.Load(language, out _).Read();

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
            _builtIn = BuiltInTable.Load(_language, out string? error);
            if (error is not null)
                LogError(error);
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
        if (_builtIn is not null)
            _localesDict = _builtIn.Read();
        if (_updateLocalizationText is not null)
        {
            foreach (var (hash, text) in LocalizationCSVParser.ParseToHashDictionary(_updateLocalizationText, UpdatePath))
                _localesDict[hash] = text;
        }
        Success = true;
    }

    /// <summary>Found on the main thread, read on any.</summary>
    private sealed record BuiltInTable(string Path, byte[]? Bytes, string? Text)
    {
        /// <param name="error">Null when there is one.</param>
        public static BuiltInTable Load(string language, out string? error)
        {
            string path = LocaleSysConsts.LOCALIZATION_RESOURCE_FOLDER + language;
            error = null;
            bool hasBytes = ResourcesFacade.LoadFromResources(path + LocaleSysConsts.BINARY_LOCALIZATION_POSTFIX, out byte[]? bytes, ref error);
            if (ResourcesFacade.LoadTextFromResources(path, out string? text, ref error) || hasBytes)
                error = null;
            return new BuiltInTable(path, bytes, text);
        }

        public Dictionary<int, string> Read() => ReadBytes() ?? LocalizationCSVParser.ParseToHashDictionary(Text, Path);

        private Dictionary<int, string>? ReadBytes()
        {
            if (Bytes is null || (SysConsts.IsEditor && Text is not null))
                return null;
            try
            {
                return MessagePackSerializer.Deserialize<Dictionary<int, string>?>(Bytes);
            }
            catch (MessagePackSerializationException e)
            {
                Log.ErrorThreadSafe($"{Path}{LocaleSysConsts.BINARY_LOCALIZATION_POSTFIX} is damaged: {e.Message}");
                return null;
            }
        }
    }
}
