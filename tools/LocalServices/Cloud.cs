using System.Globalization;
using System.Text.Json;
using System.Xml.Linq;

/// <summary>
/// Stands in for what keeps players' saves: slots, identities, files, notifications and messages. All of it lies below the
/// folder, so that it can be looked at and damaged: <c>slots/ACCOUNT/autoSave</c>, <c>files/BUCKET/KEY</c>, and
/// <c>messages/PLAYER.json</c>, which is handed out once. <c>--cloud-silent PATH</c> never answers addresses that begin so.
/// </summary>
internal sealed class Cloud(string folder, Func<string, string> sign)
{
    private const string Storage = "http://s3.amazonaws.com/doc/2006-03-01/";

    public static void Map(WebApplication app, string folder, Func<string, string> sign)
    {
        var cloud = new Cloud(folder, sign);
        if (app.Configuration["cloud-silent"] is { } silent)
        {
            app.Use(async (context, next) =>
            {
                if (context.Request.Path.StartsWithSegments(silent))
                    await Task.Delay(Timeout.Infinite, context.RequestAborted);
                await next();
            });
        }
        app.MapGet("/saved-games/{player}/{slot}", (string player, string slot) => Read(cloud.PathOf("slots", player, slot)));
        app.MapPost("/saved-games/{player}/{slot}", async (string player, string slot, HttpRequest request) =>
            await Write(cloud.PathOf("slots", player, slot), new MemoryStream(Convert.FromBase64String((await request.ReadFormAsync())["data"].ToString()))));
        app.MapPost("/saved-games/{player}/{slot}/delete", (string player, string slot) => File.Delete(cloud.PathOf("slots", player, slot)));
        app.MapGet("/cognito-identity/", static (string id) => Results.Json(new { identityId = "local:" + id, token = "token of " + id }));
        app.MapGet("/api/{key}/{player}", cloud.TakeMessages);
        app.MapPost("/", cloud.AnswerService);
        app.MapPut("/{bucket:regex(-)}/{**key}", async (string bucket, string key, HttpRequest request) =>
        {
            await Write(cloud.PathOf("files", bucket, key), request.Body);
            return Results.Ok();
        });
        app.MapGet("/{bucket:regex(-)}/{**key}", (string bucket, string? key, HttpRequest request) =>
            string.IsNullOrEmpty(key) ? cloud.ListFiles(bucket, request.Query["prefix"].ToString()) : Read(cloud.PathOf("files", bucket, key)));
    }

    private static IResult Read(string path) => File.Exists(path) ? Results.Bytes(File.ReadAllBytes(path)) : Results.NotFound();

    private static async Task<IResult> Write(string path, Stream content)
    {
        Directory.CreateDirectory(Path.GetDirectoryName(path)!);
        using (var file = File.Create(path + "~"))
            await content.CopyToAsync(file);
        File.Move(path + "~", path, overwrite: true);
        return Results.Ok();
    }

    /// <summary>Names come from outside, and stay below the folder.</summary>
    private string PathOf(params string[] names)
    {
        string root = Path.GetFullPath(Path.Combine(folder, names[0])) + Path.DirectorySeparatorChar;
        string path = Path.GetFullPath(Path.Combine([root, .. names[1..]]));
        return path.StartsWith(root, StringComparison.Ordinal) ? path : throw new BadHttpRequestException("No such name");
    }

    /// <summary>Each goes out once. One whose answer is cut off stays for the next question.</summary>
    private IResult TakeMessages(string player, string sig, HttpContext call)
    {
        string path = PathOf("messages", player + ".json");
        if (!File.Exists(path))
            return Results.Json(new { });
        string data = File.ReadAllText(path);
        call.Response.OnCompleted(() =>
        {
            if (!call.RequestAborted.IsCancellationRequested)
                File.Delete(path);
            return Task.CompletedTask;
        });
        return Results.Json(new { data, hash = sign(sig) });
    }

    /// <summary>Credentials and notifications share one address.</summary>
    private async Task<IResult> AnswerService(HttpRequest request)
    {
        if (request.Headers["X-Amz-Target"].ToString().EndsWith("GetCredentialsForIdentity", StringComparison.Ordinal))
        {
            using var question = await JsonDocument.ParseAsync(request.Body);
            var credentials = new { AccessKeyId = "local", SecretKey = "local", SessionToken = "local", Expiration = DateTimeOffset.UtcNow.AddHours(1).ToUnixTimeSeconds() };
            return Results.Json(new { IdentityId = question.RootElement.GetProperty("IdentityId").GetString(), Credentials = credentials }, new JsonSerializerOptions());
        }
        var form = await request.ReadFormAsync();
        string action = form["Action"].ToString();
        Console.WriteLine($"{action}: {string.Join(", ", form.Where(static field => field.Key is not ("Action" or "Version")).Select(static field => $"{field.Key}={field.Value}"))}");
        XNamespace names = "http://sns.amazonaws.com/doc/2010-03-31/";
        string result = action == "Subscribe" ? "SubscriptionArn" : "EndpointArn";
        var answer = new XElement(names + (action + "Response"),
            new XElement(names + (action + "Result"), new XElement(names + result, $"arn:local:{action}:{form["Token"]}{form["Endpoint"]}")),
            new XElement(names + "ResponseMetadata", new XElement(names + "RequestId", "1")));
        return Results.Text(answer.ToString(), "text/xml");
    }

    private IResult ListFiles(string bucket, string prefix)
    {
        string root = PathOf("files", bucket) + Path.DirectorySeparatorChar;
        XNamespace names = Storage;
        var files = !Directory.Exists(root) ? [] : new DirectoryInfo(root).EnumerateFiles("*", SearchOption.AllDirectories)
            .Where(file => file.FullName[root.Length..].StartsWith(prefix, StringComparison.Ordinal))
            .Select(file => new XElement(names + "Contents",
                new XElement(names + "Key", file.FullName[root.Length..]),
                new XElement(names + "LastModified", file.LastWriteTimeUtc.ToString("yyyy-MM-ddTHH:mm:ss.000Z", CultureInfo.InvariantCulture)),
                new XElement(names + "Size", file.Length)));
        var answer = new XElement(names + "ListBucketResult", new XElement(names + "Name", bucket), new XElement(names + "IsTruncated", false), files);
        return Results.Text(answer.ToString(), "application/xml");
    }
}
