/*
 * Serves the friends, logins and letters of a small social network under /social, from memory.
 * Each player, known by a request header, has one list of letters. Logging in fills a new list
 * with first letters, asking friends for a life adds their replies, and showing or forgetting
 * letters reads or shortens the list. No timer delivers anything: a letter is stored at once with
 * its arrival time and stays hidden until then.
 */
using System.Collections.Concurrent;
using System.Globalization;

/// <summary>
/// Stands in for a network with a dozen friends who play, too. Whoever is asked for a life sends one after a while
/// (<c>--friend-delay SECONDS</c>, else 20), but for every third of them; some ask for one themselves. Nothing is kept: another
/// start makes new friends.
/// </summary>
internal sealed class Social(TimeSpan delay, string address)
{
    /// <summary>
    /// Compared as exact text with what a request carries, so another spacing or key order would
    /// get no reply.
    /// </summary>
    private const string Ask = """{"type":"ask_life"}""";
    private const string Send = """{"type":"send_life"}""";

    /// <summary>Each has a picture of its own, or none.</summary>
    private static readonly (string Name, string? Face)[] Friends =
    [
        ("Mina", "cat"), ("Theodor", "owl"), ("Jo", "fox"), ("Amelie", "bunny"), ("Old Bruno", "bear"), ("Quentin", "frog"),
        ("Pia", null), ("Anton", "owl"), ("Lotte", "cat"), ("Emil", null), ("Greta", "fox"), ("Nils", "bear"),
    ];

    /// <summary>
    /// Letters by player. The dictionary guards only itself; every access to a list's contents must
    /// hold a lock on that list.
    /// </summary>
    private readonly ConcurrentDictionary<string, List<Letter>> _letters = new();

    /// <summary>No number comes twice, not even after another start: players remember which letters they are done with.</summary>
    private int _lastLetter = (int)DateTimeOffset.UtcNow.ToUnixTimeSeconds();

    public static void Map(WebApplication app, int port)
    {
        var social = new Social(TimeSpan.FromSeconds(app.Configuration.GetValue("friend-delay", 20)), $"http://127.0.0.1:{port}/social/");
        var group = app.MapGroup("/social");
        group.MapPost("/login", social.LogIn);
        group.MapPost("/events", static () => Results.Json(new { success = true }));
        group.MapGet("/me", static (HttpRequest request) => Results.Json(new { id = PlayerOf(request), name = "Robin" }));
        group.MapGet("/me/friends", () => Results.Json(new { data = Enumerable.Range(0, Friends.Length).Select(social.Describe) }));
        group.MapGet("/me/apprequests", social.ShowLetters);
        group.MapPost("/apprequests", social.TakeLetter);
        group.MapGet("/faces/{name}", static (string name) =>
            Friends.Any(friend => friend.Face + ".png" == name) ? Results.File(Path.Combine(AppContext.BaseDirectory, "Faces", name), "image/png") : Results.NotFound());
        group.MapGet("/group", static () => Results.Content("<!doctype html><title>The lamplighters</title><h1>The lamplighters</h1><p>Tonight all lamps are lit.</p>", "text/html"));
        group.MapPost("/{letter:int}", social.Forget);
    }

    /// <summary>
    /// The exception makes the server answer with status 400.
    /// </summary>
    private static string PlayerOf(HttpRequest request) =>
        request.Headers["X-Player"].ToString() is { Length: > 0 } player ? player : throw new BadHttpRequestException("Nobody is logged in");

    private IResult LogIn(HttpRequest request)
    {
        string player = PlayerOf(request);
        // Succeeds only while the player has no list, so a repeated login adds no letters. Showing
        // letters also creates a list, hence login must come first.
        if (_letters.TryAdd(player, []))
        {
            Write(player, friend: 3, Ask, TimeSpan.Zero);
            // Arrives during play: after 40 seconds with the default delay of 20.
            Write(player, friend: 2, Ask, delay * 2);
            Write(player, friend: 0, Send, TimeSpan.Zero);
        }
        return Results.Json(new { success = true });
    }

    /// <summary>
    /// The id is the index in Friends plus 1000, so "1003" is Amelie; TakeLetter subtracts it
    /// again.
    /// </summary>
    private object Describe(int friend) => new
    {
        id = $"{1000 + friend}",
        name = Friends[friend].Name,
        picture = Friends[friend].Face is { } face ? new { data = new { width = 116, height = 116, url = $"{address}faces/{face}.png" } } : null,
    };

    private IResult ShowLetters(HttpRequest request)
    {
        var letters = _letters.GetOrAdd(PlayerOf(request), static _ => []);
        lock (letters)
        {
            // FindAll copies the arrived letters while the lock is held; the Select runs later,
            // during serialization, and touches only that copy.
            return Results.Json(new
            {
                data = letters.FindAll(static letter => letter.Arrival <= DateTime.UtcNow).Select(letter => new
                {
                    id = $"{letter.Id}",
                    from = Describe(letter.Friend),
                    data = letter.Data,
                    message = "",
                    created_time = letter.Arrival,
                }),
            });
        }
    }

    private async Task<IResult> TakeLetter(HttpRequest request)
    {
        var form = await request.ReadFormAsync();
        string[] to = form["to"].ToString().Split(',', StringSplitOptions.RemoveEmptyEntries);
        foreach (string id in to)
        {
            // With "1003,1005", friend 3 replies (3 % 3 = 0) and friend 5 does not (5 % 3 = 2),
            // yet the answer names both. The reply goes to the asking player's own list.
            int friend = int.Parse(id, CultureInfo.InvariantCulture) - 1000;
            if (form["data"] == Ask && friend % 3 != 2)
                Write(PlayerOf(request), friend, Send, delay);
        }
        return Results.Json(new { request = "sent", to });
    }

    /// <summary>
    /// Answers success = false when the player has no letter of that number, for instance because
    /// it was already removed.
    /// </summary>
    private IResult Forget(HttpRequest request, int letter)
    {
        var letters = _letters.GetOrAdd(PlayerOf(request), static _ => []);
        lock (letters)
            return Results.Json(new { success = letters.RemoveAll(known => known.Id == letter) > 0 });
    }

    /// <summary>
    /// The lock covers one player's list, but the counter serves all players, so it needs
    /// Interlocked.
    /// </summary>
    private void Write(string player, int friend, string data, TimeSpan after)
    {
        var letters = _letters.GetOrAdd(player, static _ => []);
        lock (letters)
            letters.Add(new Letter(Interlocked.Increment(ref _lastLetter), friend, data, DateTime.UtcNow + after));
    }

    private sealed record Letter(int Id, int Friend, string Data, DateTime Arrival);
}
