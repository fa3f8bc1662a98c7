namespace UI.Setup.Info;

/// <param name="needGiveReward">The player sees it for the first time, and there is a gift.</param>
/// <param name="endAction">Called when the window is gone.</param>
public sealed class News(NewsToken newsData, bool needGiveReward, Action? endAction) : AbstractWindow
{
    public NewsToken NewsData { get; } = newsData;

    public bool NeedGiveReward { get; } = needGiveReward;

    public Action? EndAction { get; } = endAction;

    /// <returns>Null without news.</returns>
    public static News? Create(NewsToken? news, bool needGiveReward, Action? endAction) => news is null ? null : new News(news, needGiveReward, endAction);
}
