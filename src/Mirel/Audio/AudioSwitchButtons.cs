namespace Mirel.Audio;

/// <summary>Switches sounds off and on. A picture over the button shows that they are off.</summary>
public sealed class SoundButton : Component
{
    [Authored] private Image _sDisabledImage;

    /// <summary>Turns the sounds over, here and in the save.</summary>
    public static bool Switch()
    {
        bool isOn = AudioManager.Instance.SoundEnabled = !AudioManager.Instance.SoundEnabled;
        SaveFacade.MiscInfo.SaveSound(isOn);
        InterfaceNeighbours.Tracking.SettingChanged(isOn ? SettingChange.SoundOn : SettingChange.SoundOff);
        return isOn;
    }

    public void Toggle() => _sDisabledImage.Owner.Active = !Switch();

    protected override void OnEnabled() => _sDisabledImage.Owner.Active = !AudioManager.Instance.SoundEnabled;
}

/// <summary>Switches the music off and on. A picture over the button shows that it is off.</summary>
public sealed class MusicButton : Component
{
    [Authored] private Image _mDisabledImage;

    /// <summary>Turns the music over, here and in the save.</summary>
    public static bool Switch()
    {
        bool isOn = AudioManager.Instance.MusicEnabled = !AudioManager.Instance.MusicEnabled;
        SaveFacade.MiscInfo.SaveMusic(isOn);
        InterfaceNeighbours.Tracking.SettingChanged(isOn ? SettingChange.MusicOn : SettingChange.MusicOff);
        return isOn;
    }

    public void Toggle() => _mDisabledImage.Owner.Active = !Switch();

    protected override void OnEnabled() => _mDisabledImage.Owner.Active = !AudioManager.Instance.MusicEnabled;
}
