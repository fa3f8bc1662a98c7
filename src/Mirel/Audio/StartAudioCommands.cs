namespace Mirel.Audio;

/// <summary>Loads the banks of sound events.</summary>
public sealed class LoadSoundBanks : AbstractFakeProgressCommand
{
    protected override void ExecInternal()
    {
        var audio = AudioManager.Instance;
        audio.MasterBankLoader.Load();
        audio.MusicBankLoader.Load();
        audio.SoundBankLoader.Load();
        NotifyComplete();
    }
}

/// <summary>From here on the game is heard, as the player has set it.</summary>
public sealed class InitAudioManagerCommand() : AbstractPhaseCommand(M3PhaseName.INIT_AUDIOMANAGER)
{
    protected override void ExecInternal()
    {
        AudioManager.Instance.Init();
        Location.LocationMusicManager.Instance.Init();
        NotifySuccess();
    }
}
