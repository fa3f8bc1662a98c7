using Kernova.Connection;
using Newtonsoft.Json;

namespace Kernova.Commands;

/// <summary>
/// A command whose server proves itself: it hashes the random <see cref="Sig"/> of the request together with a suffix that
/// both sides know.
/// </summary>
public abstract class AbstractServiceWithSigCommand<T> : AbstractServiceCommand where T : ServerResponceWithHash
{
    public T? Response { get; set; }

    public string Sig { get; set; } = "";

    /// <summary>To be called before sending; <see cref="Sig"/> then goes into the request.</summary>
    protected void FillSig() => Sig = Path.GetRandomFileName().Replace(".", "").getMD5()!;

    protected override void ProcessSuccess(string text)
    {
        LogInfo("ProcessSuccess:", text);
        try
        {
            Response = JsonConvert.DeserializeObject<T>(text) ?? throw new JsonSerializationException("Response object is null");
        }
        catch (JsonException e)
        {
            errorCode = ErrorCodes.PARSE_ERROR;
            errorMessage = $"Can't deserialize response = {text} message = {e.Message}";
            return;
        }
        string reference = (Sig + ConnectionFacade.Settings.SignatureSuffix).getMD5()!;
        if (Response.Hash == reference)
            return;
        errorCode = ErrorCodes.WRONG_RESPONSE;
        errorMessage = $"Md5 does not match referenceMD5 = {reference} serverMD5 = {Response.Hash}";
    }
}

public class ServerResponceWithHash
{
    [JsonProperty("hash")]
    public string? Hash { get; set; }
}
