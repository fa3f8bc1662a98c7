using Bundles;
using UI.Setup.Message;

namespace Mirel.Story;

/// <summary>Plays a template of an effect for as long as it says.</summary>
public sealed class FullscreenPrefabEffectWindow : FullscreenWindow<FullscreenPrefabEffect>
{
    private const float DefaultLifetime = 3;

    [Authored] private SceneObject _animationObject;

    public override void InitWith(FullscreenPrefabEffect? setup)
    {
        base.InitWith(setup);
        Begin(setup?.OnFinished);
        new LoadPrefabCommand(setup?.Name ?? "").ExecuteThen(load =>
        {
            if (IsDestroyed)
                return;
            if (load is { Success: true, PrefabAsset: { } template })
                Play(template);
            else
                Close();
        });
    }

    protected override void CleanUp() => AudioManager.Instance.ChangeMusicVolume(1);

    private void Play(SceneObject template)
    {
        var effect = template.Copy(_animationObject);
        var lifetime = effect.Get<EffectLifetime>();
        if (lifetime is null)
        {
            BugTrack.NotifyError(BugData.Get(this).Add(
                $"GD Error: playing effect from prefab '{template.Name}' without '{nameof(EffectLifetime)}' component!\nSet duration to default ({DefaultLifetime})"));
        }
        Tween.Delay(lifetime?.Lifetime ?? DefaultLifetime, this).InRealTime().Then(Close);
        if (effect.Get<EffectSound>() is not { } sound)
            return;
        AudioManager.Instance.PlayAudioClip(sound.Sound);
        if (sound.MusicVolume != 1)
            AudioManager.Instance.ChangeMusicVolume(sound.MusicVolume);
    }
}
