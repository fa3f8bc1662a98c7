namespace Match3.ECS.View;

/// <summary>Loses a bar to each hit.</summary>
public sealed class SpiritFrameView : LivesView<FrontItemsEntity>
{
    private static readonly string[] BreakAnimationByLives = ["frame_bang_1", "frame_bang_2", "frame_bang_3"];

    private static readonly string[] ShakeAnimationByLives =
        ["spirit_frame_down_and_landing_1", "spirit_frame_down_and_landing_2", "spirit_frame_down_and_landing_3"];

    /// <summary>The spirit in it stirs.</summary>
    public void SetShakeState()
    {
        if (IsResting && Lives > 0)
            PlayOnce(ShakeAnimationByLives[Lives - 1]);
    }

    protected override void OnLivesChanged()
    {
        PlayOnce(BreakAnimationByLives[Math.Max(Lives, 0)]);
        BoardSounds.Play(M3SoundEnum.FrameBreak);
    }
}
