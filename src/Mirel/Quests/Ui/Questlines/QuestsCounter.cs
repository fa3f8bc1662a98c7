using System.Globalization;

namespace Mirel.Quests.Ui;

/// <summary>Completed quests of a questline, of all that it has.</summary>
public sealed class QuestsCounter : Component
{
    /// <summary>Grows to the right.</summary>
    [Authored] private Area _progressLine;

    [Authored] private Text? _counterText;

    /// <summary>The part of the bar that shows before any quest is completed.</summary>
    [Authored] private float _prefilledProgress;

    public void UpdateCounter(JConfigGlobalQuestLine questLine)
    {
        int current = SaveFacade.Quests.GetQuestLine(questLine.Self ?? "")?.GetCompletedQuestsCount ?? 0, total = questLine.QuestsCount;
        Show(current, total, _prefilledProgress + (1 - _prefilledProgress) * (total > 0 ? (float)current / total : 0));
    }

    public void UpdateCounter(int current, int total) => Show(current, total, total > 0 ? (float)current / total : 0);

    private void Show(int current, int total, float progress)
    {
        _progressLine.Anchors = _progressLine.Anchors with { Max = new Vector2(Math.Clamp(progress, 0, 1), 1) };
        _counterText.Alive()?.Value = string.Create(CultureInfo.InvariantCulture, $"{current}/{total}");
    }
}

public sealed class UIQuestsCounterHolder : UIPrefabHolder<QuestsCounter>;
