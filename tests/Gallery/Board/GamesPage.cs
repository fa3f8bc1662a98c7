namespace Gallery;

/// <summary>Plays the golden games and writes them down as they are played now. Version control then shows what has changed.</summary>
internal static class GamesPage
{
    public static void Show(string[] names)
    {
        foreach (string file in GoldenGame.Files.Where(file => names.Length == 0 || names.Contains(Path.GetFileNameWithoutExtension(file))))
        {
            string text = File.ReadAllText(file), played = GoldenGame.Replay(text);
            Console.WriteLine($"{Path.GetFileNameWithoutExtension(file)}: {(text == played ? "as before" : "changed")}");
            if (text != played)
                File.WriteAllText(file, played);
        }
    }
}
