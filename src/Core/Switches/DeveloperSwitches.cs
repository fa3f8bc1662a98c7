namespace Kernova;

/// <summary>
/// A value that developers change between runs. Players always get the shipped one; a run with <c>--debug</c> keeps
/// changes under the switch's key among the preferences.
/// </summary>
/// <param name="developersValue">What a run with <c>--debug</c> begins with; null for what players have.</param>
public abstract class DeveloperSwitch<T>(string prefsKey, T shippedValue, T? developersValue = null) where T : struct
{
    /// <summary>What players have.</summary>
    public T ShippedValue { get; set; } = shippedValue;

    protected string PrefsKey { get; } = prefsKey;

    public T Value
    {
        get => !SysConsts.IsDebug ? ShippedValue
            : Preferences.Has(PrefsKey) ? Stored
            : developersValue ?? ShippedValue;
        set
        {
            if (SysConsts.IsDebug)
                Stored = value;
        }
    }

    protected abstract T Stored { get; set; }
}

/// <param name="defaultPlayerValue">The editor's value when left out.</param>
public sealed class TransEditorBool(string prefsKey, bool defaultEditorValue, bool? defaultPlayerValue = null)
    : DeveloperSwitch<bool>(prefsKey, defaultPlayerValue ?? defaultEditorValue, defaultPlayerValue is null ? null : defaultEditorValue)
{
    protected override bool Stored
    {
        get => Preferences.GetInt(PrefsKey) != 0;
        set => Preferences.Set(PrefsKey, value ? 1 : 0);
    }

    public static implicit operator bool(TransEditorBool developerSwitch) => developerSwitch.Value;
}

/// <inheritdoc cref="TransEditorBool"/>
public sealed class TransEditorInt(string prefsKey, int defaultEditorValue, int? defaultPlayerValue = null)
    : DeveloperSwitch<int>(prefsKey, defaultPlayerValue ?? defaultEditorValue, defaultPlayerValue is null ? null : defaultEditorValue)
{
    protected override int Stored
    {
        get => Preferences.GetInt(PrefsKey);
        set => Preferences.Set(PrefsKey, value);
    }

    public static implicit operator int(TransEditorInt developerSwitch) => developerSwitch.Value;
}
