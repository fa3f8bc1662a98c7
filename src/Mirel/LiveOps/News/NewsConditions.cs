namespace Kernova.UI;

/// <summary>What news still wait for. A condition that was met once stays so for this run.</summary>
public sealed class NewsConditions : Singleton<NewsConditions>
{
    private readonly Dictionary<string, List<TokenEvent>> _open = [];

    public bool AreMet(NewsToken news)
    {
        if (!_open.TryGetValue(news.Id, out var conditions))
            _open.Add(news.Id, conditions = news.ActivationEventsList.CloneList() ?? []);
        ChangeEventContext.CheckActivationEvent(conditions);
        return conditions.Count == 0;
    }
}
