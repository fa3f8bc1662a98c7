using System.Globalization;
using System.Text;

namespace Offers;

/// <summary>Each offer with its state, its times and what it still waits for. It is kept up to date from the first reading on.</summary>
public sealed class OfferDebugTextData(IReadOnlyDictionary<OfferTypes, List<IOffer>> offersByType) : IDebugTextData
{
    private const EToString ConditionFlags = EToString.InParenthesis | EToString.ExpandCollections;

    private static readonly OfferStateTypes[] SortSequenceState =
    [
        OfferStateTypes.Started, OfferStateTypes.WaitingStarted, OfferStateTypes.Pending,
        OfferStateTypes.Available, OfferStateTypes.Ended, OfferStateTypes.Idle,
    ];

    /// <summary>Those that aren't listed come first.</summary>
    private static readonly OfferTypes[] SortSequenceType = [OfferTypes.bank, OfferTypes.sale, OfferTypes.buff];
    private readonly List<(string Title, string Text)> _textData = [];

    public bool IsInited() => _textData.Count > 0;

    public void Refresh()
    {
        if (IsInited())
            UpdateData();
    }

    public void UpdateData()
    {
        _textData.Clear();
        _textData.AddRange(offersByType.Values.SelectMany(static offers => offers)
            .OrderBy(static offer => Array.IndexOf(SortSequenceState, offer.StateType))
            .ThenBy(static offer => Array.IndexOf(SortSequenceType, offer.Type))
            .ThenBy(static offer => offer.Id, StringComparer.Ordinal)
            .Select(static offer => (TitleOf(offer), TextOf(offer))));
    }

    public List<(string Title, string Text)> GetData()
    {
        if (!IsInited())
            UpdateData();
        return _textData;
    }

    private static string TitleOf(IOffer offer) =>
        $"<b>{offer.Id}</b>: <i>{offer.StateType}</i>"
        + (offer.StartTime == 0 ? "" : $"start: {offer.StartTime}")
        + (offer.FinishTime == 0 ? "" : $"end: {offer.FinishTime}");

    private static string TextOf(IOffer offer)
    {
        var text = new StringBuilder(offer.OfferTokenToString());
        Append("Activation", offer.ActivationEvents);
        Append("Completion", offer.CompletionEvents);
        return text.ToString();

        void Append(string title, List<TokenEvent>? conditions)
        {
            if (conditions is not { Count: > 0 })
                return;
            text.Append(CultureInfo.InvariantCulture, $"\n<i>{title}:</i>");
            conditions.ForEach(condition => text.Append('\n').Append(condition.ToString(ConditionFlags)));
        }
    }
}
