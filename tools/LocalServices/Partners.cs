using System.Text.Json;
using System.Text.Json.Nodes;

/// <summary>
/// Stands in for the services behind the game's facades. What they know lies below the folder, to be read and written by hand:
/// <c>variants.json</c> has the variants that all players get, <c>partners/games/NAME.json</c> the achievements of a player,
/// <c>partners/stats/NAME.json</c> how much they play, as <c>{ "NumberOfSessions": 12 }</c>, and
/// <c>partners/help/PLAYER.json</c> the letters, which wait for an "answer". <c>--campaign NAME</c> is where players come from.
/// To see how the game bears bad services: <c>--partner-delay SECONDS</c> lets them wait, <c>--partner-answer TEXT</c> is all they say.
/// </summary>
internal sealed class Partners(string folder)
{
    private static readonly string[] All = ["/variants", "/attribution", "/games", "/help", "/social"];

    private readonly Lock _writing = new();

    public static void Map(WebApplication app, string folder)
    {
        var delay = TimeSpan.FromSeconds(app.Configuration.GetValue("partner-delay", 0.0));
        string? answer = app.Configuration["partner-answer"];
        app.Use(async (context, next) =>
        {
            if (!All.Any(service => context.Request.Path.StartsWithSegments(service)))
            {
                await next();
                return;
            }
            await Task.Delay(delay, context.RequestAborted);
            if (answer is null)
                await next();
            else
                await context.Response.WriteAsync(answer);
        });

        var partners = new Partners(folder);
        string variants = Path.Combine(folder, "variants.json");
        app.MapGet("/variants/abtest/v1/{key}/", () => Results.Text(File.Exists(variants) ? File.ReadAllText(variants) : ""));

        app.MapPost("/attribution/{what}", async (string what, HttpRequest request) =>
            Console.WriteLine($"attribution {what}: {string.Join(", ", (await request.ReadFormAsync()).Where(static field => field.Key != "key").Select(static field => $"{field.Key}={field.Value}"))}"));
        app.MapGet("/attribution/install", () => app.Configuration["campaign"] is { } campaign
            ? Results.Json(new { af_status = "Non-organic", campaign })
            : Results.Json(new { af_status = "Organic" }));

        app.MapGet("/games/{player}/achievements", (string player) => partners.Read("games", player));
        app.MapPost("/games/{player}/achievements", async (string player, HttpRequest request) =>
        {
            string id = (await request.ReadFormAsync())["id"].ToString();
            return partners.Change("games", player, list =>
            {
                bool isNew = !list.Any(known => (string?)known == id);
                if (isNew)
                    list.Add(id);
                return isNew ? "new" : "known";
            });
        });

        app.MapGet("/games/{player}/stats", (string player) => partners.PathOf("stats", player) is var path && File.Exists(path) ? Results.Text(File.ReadAllText(path)) : Results.Text("{}"));

        app.MapGet("/help/requests", (string player) => partners.Read("help", player));
        app.MapPost("/help/requests", async (HttpRequest request) =>
        {
            var form = await request.ReadFormAsync();
            return partners.Change("help", form["player"].ToString(), list =>
            {
                list.Add(new JsonObject(form.Select(static field => KeyValuePair.Create(field.Key, (JsonNode?)field.Value.ToString()))) { ["answer"] = null });
                Console.WriteLine($"A letter from {form["email"]}: {form["text"]}");
                return "taken";
            });
        });
    }

    private JsonArray Read(string service, string player)
    {
        string path = PathOf(service, player);
        return File.Exists(path) ? JsonNode.Parse(File.ReadAllText(path))!.AsArray() : [];
    }

    private string Change(string service, string player, Func<JsonArray, string> change)
    {
        lock (_writing)
        {
            var list = Read(service, player);
            string answer = change(list);
            string path = PathOf(service, player);
            Directory.CreateDirectory(Path.GetDirectoryName(path)!);
            File.WriteAllText(path, list.ToJsonString(new JsonSerializerOptions { WriteIndented = true }));
            return answer;
        }
    }

    /// <summary>Players choose their names: each becomes the name of one file.</summary>
    private string PathOf(string service, string player) => Path.Combine(folder, "partners", service, Uri.EscapeDataString(player).Replace(".", "%2E") + ".json");
}
