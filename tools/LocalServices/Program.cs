using System.Security.Cryptography;
using System.Text;
using Microsoft.Extensions.FileProviders;

// Stands in for the servers that the game speaks to, on this computer alone:
//   dotnet run --project tools/LocalServices -- --folder DIR --port 8080
// DIR is the content server's folder; without one an empty folder is served. With --delay 500 each of its files takes half
// a second. The game goes there with
//   dotnet run --project src/Mirel -- --content-server http://127.0.0.1:8080/ --cloud-server http://127.0.0.1:8080/ --partner-server http://127.0.0.1:8080/
const string CheckText = "cdn_avaliable";
string[] contentPaths = ["/content", "/m3/content"];

var builder = WebApplication.CreateBuilder(args);
builder.Logging.SetMinimumLevel(LogLevel.Warning);
int port = builder.Configuration.GetValue("port", 8080);
string folder = Path.GetFullPath(builder.Configuration["folder"] ?? Directory.CreateTempSubdirectory("content-server-").FullName);
int delay = builder.Configuration.GetValue("delay", 0);
string suffix = builder.Configuration["signature-suffix"] ?? "m";
builder.WebHost.ConfigureKestrel(server =>
{
    server.Listen(System.Net.IPAddress.Loopback, port);
    server.Limits.MaxRequestLineSize = server.Limits.MaxRequestBufferSize is { } most ? (int)most : int.MaxValue;
});

var app = builder.Build();

// The game counts as online when it reads exactly this text.
foreach (string path in contentPaths)
    app.MapGet(path + "/connection", () => Results.Text(CheckText));

// Players who may use the cheats, by their ids: --testers ID,ID
if (builder.Configuration["testers"] is { Length: > 0 } testers)
{
    foreach (string path in contentPaths)
        app.MapGet(path + "/cheat_android", () => Results.Json(testers.Split(',')));
}

// A signed answer proves that it comes from a server that knows the suffix.
app.MapMethods("/signed", ["GET", "POST"], async (HttpRequest request) =>
{
    string sig = request.HasFormContentType ? (await request.ReadFormAsync())["sig"].ToString() : request.Query["sig"].ToString();
    return Results.Json(new { hash = Sign(sig) });
});

Partners.Map(app, folder);
Reports.Map(app);
Social.Map(app, port);
Cloud.Map(app, Path.Combine(folder, "cloud"), Sign);

app.Use(async (context, next) =>
{
    if (delay > 0 && context.GetEndpoint() is null)
        await Task.Delay(delay, context.RequestAborted);
    await next();
});

// Stories that the game fetches when their time comes.
foreach (string path in contentPaths)
    app.UseStaticFiles(new StaticFileOptions { FileProvider = new PhysicalFileProvider(Path.Combine(AppContext.BaseDirectory, "Comics")), RequestPath = path + "/comics" });

// Variants lie beside the content.
foreach (string path in (string[])[.. contentPaths, "/m3"])
{
    app.UseStaticFiles(new StaticFileOptions
    {
        FileProvider = new PhysicalFileProvider(folder),
        RequestPath = path,
        ServeUnknownFileTypes = true,
    });
}

app.Lifetime.ApplicationStarted.Register(() => Console.WriteLine($"http://127.0.0.1:{port}/m3/content/ serves {folder}"));
app.Run();

string Sign(string sig) => Convert.ToHexStringLower(MD5.HashData(Encoding.UTF8.GetBytes(sig + suffix)));
