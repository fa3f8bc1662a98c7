/*
 * Builds the message that stands for one record. The constructor takes the type from the subclass;
 * reading Msg then empties the parameters and has FillMessageParams fill them, first with what all
 * types share and then with what an override adds. The shared part ends with "data", a JSON map
 * from GetJsonDataMap that overrides can extend.
 */
using System.Globalization;
using System.Text;

namespace Kernova.Analytics;

/// <summary>Makes the message of a record.</summary>
public abstract class AbstractMessageCreator
{
    private readonly ISessionInfo _info;
    private readonly AbstractDataVO? _dataVo;

    protected AbstractMessageCreator(ISessionInfo info, AbstractDataVO? dataVo)
    {
        (_info, _dataVo) = (info, dataVo);
        msg = new MessageVO { Type = MsgType.ToString() };
    }

    /// <summary>Filled anew each time, with the time of that moment.</summary>
    public MessageVO Msg
    {
        get
        {
            // The dictionary itself stays the same, and queued copies share it. A creator
            // therefore serves one message: a second read would change what already waits in the
            // queue.
            msg.Params.Clear();
            FillMessageParams();
            return msg;
        }
    }

    protected MessageVO msg { get; }

    protected abstract MessageTypes MsgType { get; }

    protected virtual void FillMessageParams()
    {
        if (_dataVo is AbstractSubTypesVo subtypes)
        {
            msg.Add("st1", subtypes.subtype1);
            msg.Add("st2", subtypes.subtype2);
            msg.Add("st3", subtypes.subtype3);
        }
        msg.Add("ts", ToText(_info.TimeStamp.UtcTimeStamp));
        msg.Add("data", Convert.ToBase64String(Encoding.UTF8.GetBytes(GetJsonFromData(GetJsonDataMap()))));
    }

    protected virtual Dictionary<string, string> GetJsonDataMap()
    {
        // A null or empty map is replaced by a new one, so a caller's empty dictionary stays
        // empty.
        var data = _dataVo?.jsonData is { Count: > 0 } own ? own : [];
        data["sn"] = ToText(_info.SessionNumber);
        data["ver"] = NativeHelper.GetCurrentVersion();
        if (_info.TimeStamp.SyncTimeStamp is { } synchronised)
            data["sync_ts"] = ToText(synchronised);
        return data;
    }

    protected static string ToText(IFormattable number) => number.ToString(null, CultureInfo.InvariantCulture);

    /// <summary>In lower case, names included: that is how the server compares.</summary>
    private static string GetJsonFromData(Dictionary<string, string> data)
    {
        var filled = data.Where(static entry => entry.Key.IsFilled() && entry.Value.IsFilled()).ToDictionary();
        // Lowered before the Base64 step, whose text depends on its capitals.
        return JsonConvert.SerializeObject(filled, Formatting.None).ToLowerInvariant();
    }
}
