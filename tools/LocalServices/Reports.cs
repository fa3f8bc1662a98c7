using System.Text;

/// <summary>
/// Hears what the game reports of its use and prints it. To see how the game bears a bad server:
/// <c>--reports-answer TEXT</c> says that instead of "OK", <c>--reports-delay SECONDS</c> lets it wait.
/// </summary>
internal static class Reports
{
    public static void Map(WebApplication app)
    {
        string answer = app.Configuration["reports-answer"] ?? "OK";
        var delay = TimeSpan.FromSeconds(app.Configuration.GetValue("reports-delay", 0.0));
        app.MapGet("/api/v1/{key}/{type}/", async (string type, HttpRequest request) =>
        {
            Console.WriteLine($"{type}: {string.Join(", ", request.Query.Select(static pair => $"{pair.Key}={Read(pair.Key, pair.Value.ToString())}"))}");
            await Task.Delay(delay);
            return Results.Text(answer);
        });
    }

    private static string Read(string key, string value) => key == "data" ? Encoding.UTF8.GetString(Convert.FromBase64String(value)) : value;
}
