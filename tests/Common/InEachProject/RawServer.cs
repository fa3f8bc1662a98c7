using System.Net;
using System.Net.Sockets;
using System.Text;

/// <summary>Answers with exactly the bytes that a test wants, sound or not.</summary>
public sealed class RawServer : IDisposable
{
    private readonly TcpListener _listener = new(IPAddress.Loopback, 0);
    private readonly Dictionary<string, Func<string, Stream, Task>> _pages = [];
    private readonly List<string> _requests = [];

    public RawServer()
    {
        _listener.Start();
        Task.Run(Listen);
    }

    public string Address => $"http://127.0.0.1:{((IPEndPoint)_listener.LocalEndpoint).Port}/";

    /// <summary>First lines of the requests until now, in their order.</summary>
    public IReadOnlyList<string> Requests
    {
        get
        {
            lock (_requests)
                return [.. _requests];
        }
    }

    /// <summary>What no page answers comes from the files in here.</summary>
    public string? Folder { get; set; }

    /// <param name="answer">Gets the whole request.</param>
    public void On(string path, Func<string, Stream, Task> answer) => _pages["/" + path] = answer;

    public void On(string path, string body, string status = "200 OK", string headers = "") =>
        On(path, (_, stream) => stream.WriteAsync(Page(Encoding.UTF8.GetBytes(body), status, headers)).AsTask());

    public static byte[] Page(byte[] body, string status = "200 OK", string headers = "") =>
        [.. Encoding.ASCII.GetBytes($"HTTP/1.1 {status}\r\nContent-Length: {body.Length}\r\nConnection: close\r\n{headers}\r\n"), .. body];

    public void Dispose() => _listener.Stop();

    private async Task Listen()
    {
        while (true)
        {
            var client = await _listener.AcceptTcpClientAsync();
            _ = Task.Run(() => Serve(client));
        }
    }

    private async Task Serve(TcpClient client)
    {
        using (client)
        {
            var stream = client.GetStream();
            var buffer = new byte[65536];
            int count = 0;
            string request = "";
            while (!request.Contains("\r\n\r\n") || request.Length < request.IndexOf("\r\n\r\n", StringComparison.Ordinal) + 4 + BodyLength(request))
            {
                int read = await stream.ReadAsync(buffer.AsMemory(count));
                if (read == 0)
                    return;
                count += read;
                request = Encoding.Latin1.GetString(buffer, 0, count);
            }
            string line = request[..request.IndexOf('\r')];
            lock (_requests)
                _requests.Add(line);
            string path = line.Split(' ', '?')[1];
            if (_pages.TryGetValue(path, out var answer))
                await answer(request, stream);
            else if (Folder is not null && File.Exists(Folder + path))
                await stream.WriteAsync(Page(await File.ReadAllBytesAsync(Folder + path)));
            else
                await stream.WriteAsync(Page("<title>404 Not Found</title>"u8.ToArray(), "404 Not Found"));
        }
    }

    private static int BodyLength(string request)
    {
        int at = request.IndexOf("Content-Length: ", StringComparison.OrdinalIgnoreCase);
        return at < 0 ? 0 : int.Parse(request[(at + 16)..request.IndexOf('\r', at)]);
    }
}
