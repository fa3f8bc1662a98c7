/*
 * Builds the page of sound buttons from a copied template and wires each one to the audio manager.
 * Fill first ties the two switches to the manager's settings, then fills "Themes" with music and
 * "Board" with effects and plain sound files. AddButton makes each button, and its click handler
 * holds the sound to play, so nothing sounds until a button is pressed. PlayLevelMusic serves the
 * three level buttons.
 */
using Match3;
using Mirel.App;
using Mirel.Audio;

namespace Gallery;

/// <summary>A button for every sound of the game, first by its id, then by its file. Themes fade into each other, and a level's music has three intensities.</summary>
internal static class SoundsPage
{
    public static void Fill(Game game)
    {
        GameServices.Start();
        var page = Assets.Get<SceneObject>("gallery/sounds")!.Copy();
        var audio = AudioManager.Instance;

        Switch("Sound", audio.SoundEnabled, on => audio.SoundEnabled = on);
        Switch("Music", audio.MusicEnabled, on => audio.MusicEnabled = on);

        var themes = page.Find("Themes")!;
        var music = Assets.GetAll<Sound>("Audio/music");
        foreach (var theme in music)
        {
            // PlayMusic gets the last part of the name alone, so a theme under "Audio/music" is
            // asked for without its folder.
            string name = Path.GetFileName(theme.Name);
            AddButton(themes, name, () => audio.PlayMusic(name));
        }
        AddButton(themes, "silence", audio.StopMusic);
        for (int i = 0; i < 3; i++)
        {
            // The lambda needs a copy of its own: a for loop has one variable for all turns, so
            // without the copy all three buttons would pass 3.
            int stage = i;
            AddButton(themes, $"level {stage + 1}", () => PlayLevelMusic(audio, stage));
        }
        AddButton(themes, "after level", audio.PlayMusicAfterM3);

        var board = page.Find("Board")!;
        foreach (var sound in Enum.GetValues<SoundEnum>())
        {
            // The kind of sound decides which call plays it. The last branch compares enum values,
            // so the order of SoundEnum matters: other sounds below RewardPickup get no button.
            if (sound is SoundEnum.ItemDrop or SoundEnum.ExpDrop)
                AddButton(board, $"{sound}", () => audio.PlaySoundDrop(sound));
            else if (sound is SoundEnum.LuckyWheelLoop)
                AddButton(board, $"{sound}", () => audio.ToggleLoopSound(sound, !audio.CommonSource.IsPlaying));
            else if (sound >= SoundEnum.RewardPickup)
                AddButton(board, $"{sound}", () => AudioManager.PlaySound(sound));
        }
        foreach (var sound in Enum.GetValues<M3SoundEnum>())
            AddButton(board, $"{sound}", () => AudioManager.PlaySound(sound));
        foreach (var file in Assets.GetAll<Sound>("Audio").Except(music).OrderBy(static file => file.Name))
            AddButton(board, file.Name, () => audio.PlayAudioClip(file));

        void Switch(string name, bool isOn, Action<bool> set)
        {
            var toggle = page.Find(name)!.Get<Toggle>()!;
            // The value is set before the handler is added, so showing the present setting does
            // not call the setter.
            toggle.IsOn = isOn;
            toggle.Changed.Add(set);
        }
    }

    private static void PlayLevelMusic(AudioManager audio, int stage)
    {
        // Level music starts only if a theme is current or no playing voice has "board" in its
        // sound's name. Otherwise it plays on, and a press changes just its intensity.
        if (audio.GetCurrentTheme() is not null || !Game.Current.Audio.Voices.Any(static v => v.Sound.Name.Contains("board")))
            audio.StopCurrentAndPlayM3Music();
        audio.SetM3MusicParam(stage);
    }

    private static void AddButton(SceneObject parent, string label, Action click)
    {
        var button = Assets.Get<SceneObject>("ui/button-cream")!.Copy(parent);
        button.Get<Area>()!.Size = new(118, 48);
        var text = button.Find("Label")!.Get<Text>()!;
        (text.Value, text.Size, text.SmallestSize) = (label, 17, 8);
        button.Get<Button>()!.Click.Add(click);
    }
}
