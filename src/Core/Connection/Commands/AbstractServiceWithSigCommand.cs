using Kernova.Connection;
using Newtonsoft.Json;

namespace Kernova.Commands;

public class ServerResponceWithHash
{
    [JsonProperty("hash")]
    public string? Hash { get; set; }
}
