using System.Security.Cryptography;
using System.Text;
using Newtonsoft.Json;
using Quillet.Service;

namespace Quillet.Game;

/// <summary>
/// One folder, one player. Whose computer it is plays in the one that the options name. Who comes with the five words of another game
/// is a guest: they get a folder beside it, and play there until they sign out.
/// </summary>
public static class PlayerFolder
{
    private const string Guests = "guests", Latest = "latest";
    private const int LongestWait = 5, NameLetters = 16;

    private static readonly PerStage<bool> goesOn = new();

    /// <summary>Whether the game begins again in another folder once this stage is closed.</summary>
    public static bool ShouldRestart { get => goesOn.Value; private set => goesOn.Value = value; }

    public static bool IsGuest =>
        Path.GetDirectoryName(Stage.DataFolder) is { } parent && Path.GetFileName(parent) == Guests && File.Exists(Path.Combine(parent, Latest));

    /// <summary>The folder that the options name.</summary>
    public static string Home => IsGuest ? Path.GetDirectoryName(Path.GetDirectoryName(Stage.DataFolder))! : Stage.DataFolder;

    /// <summary>Where who played last goes on.</summary>
    /// <param name="home">The folder that the options name.</param>
    public static string GetCurrent(string home) => Playing(home) is [.., var guest] ? guest : home;

    /// <summary>Lets in as a guest who has these words.</summary>
    /// <param name="answered">Told whether somebody has them; nothing if there was no answer.</param>
    public static void SignInAsGuest(string words, Action<bool?> answered)
    {
        // Who was here before needs no network.
        if (Known(words) is { } known)
        {
            SignIn(known, words, null);
            answered(true);
            return;
        }
        PlayerSecret.RequestNew(secret =>
        {
            if (secret is null)
            {
                answered(null);
                return;
            }
            var request = new Request(Const.GetCloudUrl(ComputerPaths.Join))
            {
                Body = JsonConvert.SerializeObject(new Passphrase(words)), Headers = PlayerSecret.CreateHeaders(secret), TimeOut = LongestWait,
            };
            ServiceClient.Send<JoinResponse>(request, joined =>
            {
                if (joined.Me is { } me) SignIn(FolderOf(me.Id), words, secret);
                answered(joined.Me is not null);
            }, _ => answered(null));
        });
    }

    /// <summary>A guest goes, and the game beside which theirs was opened comes back. Their own waits for the five words, just as it is.</summary>
    public static void SignOutGuest() => GoTo(Playing(Home).SkipLast(1));

    /// <summary>The folders of those guests who haven't signed out, the latest one last. Each came while the one before was there.</summary>
    private static List<string> Playing(string home) => File.Exists(Path.Combine(home, Guests, Latest))
        ? [.. File.ReadAllLines(Path.Combine(home, Guests, Latest)).Where(SafeFile.IsSafeFileName)
            .Select(name => Path.Combine(home, Guests, name)).Where(Directory.Exists)]
        : [];

    private static string? Known(string words) => Directory.Exists(Path.Combine(Home, Guests))
        ? Directory.GetDirectories(Path.Combine(Home, Guests)).Where(static folder => folder != Stage.DataFolder)
            .FirstOrDefault(folder => Use(folder, store => store.GetText(PassWordsDialog.Key) == words))
        : null;

    /// <summary>
    /// Where the player has played here as a guest.
    /// Once they were signed out there, somebody else can have gone on with it: then it is another one.
    /// </summary>
    private static string FolderOf(string player)
    {
        var taken = Playing(Home);
        var folders = Enumerable.Range(1, int.MaxValue)
            .Select(number => Path.Combine(Home, Guests, Name(number == 1 ? player : $"{player} {number}")))
            .Except(taken);
        return folders.TakeWhile(Directory.Exists).FirstOrDefault(folder => Owner(folder) == player)
            ?? folders.First(folder => !Directory.Exists(folder) || Owner(folder) == "");
    }

    /// <summary>Empty where nobody is signed in.</summary>
    private static string Owner(string folder)
    {
        var owner = "";
        Use(folder, store => (owner = store.GetText(CPlayerPrefs.GetKZRKey(PrefKeys.FaceBookID))) != "");
        return owner;
    }

    /// <summary>Answers false where nothing can be done, since that game is open in another window.</summary>
    private static bool Use(string folder, Func<Store, bool> work)
    {
        try
        {
            using var store = new Store(folder);
            return work(store);
        }
        catch (StoreInUseException) { return false; }
    }

    /// <param name="secret">A new one, if the folder has none that lets its player in.</param>
    private static void SignIn(string folder, string words, string? secret)
    {
        var isFree = Use(folder, store =>
        {
            if (secret is not null) store.SetText(PlayerSecret.Key, secret);
            store.SetText(PassWordsDialog.Key, words);
            foreach (var done in new[] { ServiceSocialPlatform.LoggedInKey, PrefKeys.PrivacyPolicyShown, CPlayerPrefs.GetKZRKey(PrefKeys.FbLoginGiftClaimed) })
                store.SetInt(done, 1);
            return true;
        });
        if (isFree) GoTo(Playing(Home).Where(other => other != folder).Append(folder));
        else Toast.instance?.ShowMessage("Your game is open in another window.", 3);
    }

    private static void GoTo(IEnumerable<string> playing)
    {
        SafeFile.Write(Path.Combine(Home, Guests, Latest), string.Join('\n', playing.Select(Path.GetFileName)));
        ShouldRestart = true;
        Stage.Quit();
    }

    /// <summary>No part of a path comes from outside.</summary>
    private static string Name(string player) => Convert.ToHexStringLower(SHA256.HashData(Encoding.UTF8.GetBytes(ServiceConnection.Address + player)))[..NameLetters];
}
