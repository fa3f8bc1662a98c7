using Kernova.Social;

namespace Mirel.Debuggers;

/// <summary>Friends and letters that testers look at windows with.</summary>
public static class FakeFriends
{
    private static readonly string[] Names = ["Mina", "Theodor", "Jo", "Amelie", "Bruno", "Quentin", "Pia", "Anton", "Lotte", "Emil", "Greta", "Nils"];

    private static string RandomName => Names[Random.Shared.Next(Names.Length)];

    public static List<FriendData> Make(int count) =>
        [.. Enumerable.Range(0, count).Select(static _ => new FriendData($"{RandomName} {RandomName}", null, null, SocialType.Null))];

    public static List<RequestData> Write(int count) =>
        [.. Enumerable.Range(0, count).Select(static _ => new RequestData("", new UserData(SocialType.Null, "", RandomName, ""), "", "", DateTime.Now))];
}
