/// <summary>
/// Hears what the game reports of its use and prints it in words (<c>--analytics-server 127.0.0.1:8080</c> sends the game here). To see how the game bears a bad server:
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
            Console.WriteLine(ReportWords.Tell(type, request.Query.ToDictionary(static pair => pair.Key, static pair => pair.Value.ToString())));
            await Task.Delay(delay);
            return Results.Text(answer);
        });
    }
}
