/*
 * Gives each kind of record its message type and its own parameters. An override of
 * FillMessageParams calls the base first, so the shared parameters are sent ahead of its own. Pgr
 * extends the JSON map instead, and Temp and Tech take everything but the type from Evt. The
 * type's name also picks the servers and becomes part of the address.
 */
using System.Runtime.InteropServices;

namespace Kernova.Analytics;

public sealed class Apa(ISessionInfo info, AppAddedVO record) : AbstractMessageCreator(info, record)
{
    protected override MessageTypes MsgType => MessageTypes.apa;

    protected override void FillMessageParams()
    {
        base.FillMessageParams();
        msg.Add("u", record.uniqueTrackingTag);
        msg.Add("su", record.shortUniqueTrackingTag);
    }
}

public sealed class Mcpu(ISessionInfo info, DeviceInfoVO? record) : AbstractMessageCreator(info, record)
{
    protected override MessageTypes MsgType => MessageTypes.mcpu;

    protected override void FillMessageParams()
    {
        base.FillMessageParams();
        // Add leaves out null, so without a record the message still carries "os" and "d".
        msg.Add("v_maj", record?.majorVersion);
        msg.Add("os", RuntimeInformation.OSDescription);
        msg.Add("d", NativeHelper.GetDeviceModel());
    }
}

public sealed class Pgr(ISessionInfo info, PageRequestVO record) : AbstractMessageCreator(info, record)
{
    protected override MessageTypes MsgType => MessageTypes.pgr;

    /// <summary>
    /// The count travels inside "data" and not as a parameter. An empty queue gives "0", which
    /// counts as filled and stays.
    /// </summary>
    protected override Dictionary<string, string> GetJsonDataMap()
    {
        var data = base.GetJsonDataMap();
        data["qs"] = ToText(record.QueueCount);
        return data;
    }
}

public class Evt(ISessionInfo info, CustomEventVO record) : AbstractMessageCreator(info, record)
{
    protected override MessageTypes MsgType => MessageTypes.evt;

    protected override void FillMessageParams()
    {
        base.FillMessageParams();
        msg.Add("n", record.eventName);
        if (record.eventValue is { } value)
            msg.Add("v", ToText(value));
        if (record.playerLevel is { } level)
            msg.Add("l", ToText(level));
    }
}

/// <summary>
/// In a full queue these are dropped before any evt message.
/// </summary>
public sealed class Temp(ISessionInfo info, CustomEventVO record) : Evt(info, record)
{
    protected override MessageTypes MsgType => MessageTypes.temp;
}

/// <summary>
/// Not among the dispensable types: a full queue drops one only when it holds no pgr, temp or evt
/// and this is the oldest.
/// </summary>
public sealed class Tech(ISessionInfo info, CustomEventVO record) : Evt(info, record)
{
    protected override MessageTypes MsgType => MessageTypes.tech;
}

public sealed class Mtu(ISessionInfo info, RevenueVO record) : AbstractMessageCreator(info, record)
{
    protected override MessageTypes MsgType => MessageTypes.mtu;

    protected override void FillMessageParams()
    {
        base.FillMessageParams();
        msg.Add("v", ToText(record.value));
        msg.Add("tu", record.type?.ToString());
    }
}

public sealed class Ucc(ISessionInfo info, ThirdPartyVO record) : AbstractMessageCreator(info, record)
{
    protected override MessageTypes MsgType => MessageTypes.ucc;

    protected override void FillMessageParams()
    {
        base.FillMessageParams();
        msg.Add("i", "0");
        msg.Add("tu", record.type);
        msg.Add("su", record.shortUniqueTrackingTag);
    }
}

public sealed class Ins(ISessionInfo info, InsVO record) : AbstractMessageCreator(info, record)
{
    protected override MessageTypes MsgType => MessageTypes.ins;

    protected override void FillMessageParams()
    {
        base.FillMessageParams();
        msg.Add("r", record.r);
        msg.Add("u", ToText(record.u));
    }
}
