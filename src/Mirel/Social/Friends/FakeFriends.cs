using Kernova.Social;
using UserData = Kernova.Social.UserData;

namespace Mirel.Debuggers;

/// <summary>Friends and letters that testers look at windows with.</summary>
public static class FakeFriends
{
    private const int MostLetters = 7;

    private static readonly string[] Consonants =
        ["b", "c", "d", "f", "g", "h", "j", "k", "l", "m", "l", "n", "p", "q", "r", "s", "sh", "zh", "t", "v", "w", "x"];

    private static readonly string[] Vowels = ["a", "e", "i", "o", "u", "ae", "y"];

    /// <summary>One to four syllables, so that windows meet short and long names.</summary>
    private static string RandomName
    {
        get
        {
            int letters = Random.Shared.Next(MostLetters + 1);
            string name = Syllable();
            for (int i = 2; i < letters; i += 2)
                name += Syllable();
            return char.ToUpperInvariant(name[0]) + name[1..];

            static string Syllable() => Random.Shared.GetItems(Consonants, 1)[0] + Random.Shared.GetItems(Vowels, 1)[0];
        }
    }

    public static List<FriendData> Make(int count) =>
        [.. Enumerable.Range(0, count).Select(static _ => new FriendData($"{RandomName} {RandomName}", null, null, SocialType.Null))];

    public static List<RequestData> Write(int count) =>
        [.. Enumerable.Range(0, count).Select(static _ => new RequestData("", new UserData(SocialType.Null, "", RandomName, ""), "", "", DateTime.Now))];
}
