using MessagePack;

namespace Kernova.Analytics;

/// <summary>What a message tells. Servers know the types by these names.</summary>
public enum MessageTypes
{
    /// <summary>The game was installed.</summary>
    apa = 0,

    /// <summary>The device.</summary>
    mcpu = 1,

    /// <summary>A sign of life.</summary>
    pgr = 2,

    /// <summary>Something happened in the game.</summary>
    evt = 3,

    /// <summary>Money came in.</summary>
    mtu = 4,

    /// <summary>The game was opened through a link.</summary>
    ucc = 5,

    /// <summary>As <see cref="evt"/>, for questions that are asked only for a while.</summary>
    temp = 6,

    tech = 7,
    ins = 8,
}

/// <summary>A message on its way to one server. The order of the members is that of the file that keeps it.</summary>
[MessagePackObject]
public sealed class MessageVO
{
    [Key(0)]
    public string Type { get; set; } = "";

    /// <summary>In the order in which they are sent. Copies of a message share them.</summary>
    [Key(1)]
    public Dictionary<string, string> Params { get; set; } = [];

    [Key(2)]
    public string Url { get; set; } = "";

    /// <summary>Attempts that have failed.</summary>
    [Key(3)]
    public int CountReplays { get; set; }

    /// <summary>Empty values are left out.</summary>
    public void Add(string key, string? value)
    {
        if (value.IsFilled())
            Params[key] = value;
    }

    public void AddUserInfo(string? userId) => Add("s", userId);

    public MessageVO Clone() => (MessageVO)MemberwiseClone();

    public override string ToString() => Type;
}
