using Mirel.Location.Config;
using Mirel.Tutorial;

namespace Mirel.Location;

/// <summary>The avatar says something about the level from which the player comes back.</summary>
public sealed class M3ResultReaction : Singleton<M3ResultReaction>, ILevelReactions
{
    private readonly List<string> _said = [];
    private List<string> _skipLevels = [];

    /// <summary>Waits for its moment. There is never more than one, also after several levels in a row.</summary>
    private object? _waiting;

    public bool IsWaiting => _waiting is not null;

    private static LocationObject? Avatar => LocationController.Current?.Avatar.GetAvatarObject();

    /// <param name="levels">Those of which the place's script has something to tell.</param>
    public void SetSkippingLevels(IEnumerable<string> levels) => _skipLevels = [.. levels];

    public void M3LevelComplete(string level, bool isWin)
    {
        var config = JConfigM3Reactions.Instance;
        var phrases = isWin ? config.WinPhrases : config.LosePhrases;
        if (Avatar is null || _skipLevels.Contains(level) || phrases.Count == 0)
            return;
        object remark = _waiting = new();
        Loom.QueueOnMainThread(TalkAvatar(remark, Choose(phrases), config));
    }

    /// <summary>The player goes on: the moment has passed.</summary>
    public void TryBreakWaitingBubble() => _waiting = null;

    /// <summary>Nothing is said again before all the rest has been.</summary>
    private string Choose(List<string> phrases)
    {
        var fresh = phrases.Except(_said).ToList();
        if (fresh.Count == 0)
        {
            string? last = _said.FindLast(phrases.Contains);
            _said.RemoveAll(phrases.Contains);
            fresh = phrases.FindAll(phrase => phrase != last);
        }
        string chosen = fresh.GetRandom() ?? phrases[0];
        _said.Add(chosen);
        return chosen;
    }

    private IEnumerator<Wait> TalkAvatar(object remark, string messageKey, JConfigM3Reactions config)
    {
        float remaining = config.Delay;
        while (_waiting == remark && (remaining > 0 || ObjectScene.IsPlaceOutOfSight))
        {
            if (!ObjectScene.IsPlaceOutOfSight)
                remaining -= Time.Delta;
            yield return Wait.NextFrame;
        }
        if (_waiting != remark)
            yield break;
        _waiting = null;
        // While Ilvie explains something, or the story goes on, nobody talks of levels.
        if (Avatar is not { } avatar || TutorialsManager.Instance.IsAnyTutorialActive() || ObjectScene.IsTellingStory)
            yield break;
        LocationNeighbours.Bubbles.Say(avatar, messageKey, config.Duration);
        for (remaining = config.Duration; remaining > 0 && !ObjectScene.IsTellingStory; remaining -= Time.Delta)
            yield return Wait.NextFrame;
        if (remaining > 0)
            LocationNeighbours.Bubbles.ClearTalks(avatar, messageKey);
    }
}
