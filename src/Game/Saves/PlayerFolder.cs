using System.Security.Cryptography;
using System.Text;
using Newtonsoft.Json;
using Quillet.Service;

namespace Quillet.Game;

/// <summary>
/// Gives each player on this computer their own data folder. The owner plays in the home folder, which is given by the options of the program.
/// Another player who signs in with a passphrase is a guest: they get a folder in the home folder, and use it until they sign out.
/// </summary>
public static class PlayerFolder
{
    private const string GuestsFolder = "guests";

    /// <summary>The file in the folder of guests that lists who is signed in.</summary>
    private const string SignedInFile = "latest";

    private const int RequestTimeoutSeconds = 5;

    private const int FolderNameLength = 16;

    private static readonly PerStage<bool> ShouldRestartPerStage = new();

    /// <summary>Whether the game should start again after this stage has ended, because the folder has changed.</summary>
    public static bool ShouldRestart { get => ShouldRestartPerStage.Value; private set => ShouldRestartPerStage.Value = value; }

    public static bool IsGuest => Path.GetDirectoryName(Stage.DataFolder) is { } parent
        && Path.GetFileName(parent) == GuestsFolder && File.Exists(Path.Combine(parent, SignedInFile));

    /// <summary>The home folder, also while a guest is playing.</summary>
    public static string Home => IsGuest ? Path.GetDirectoryName(Path.GetDirectoryName(Stage.DataFolder))! : Stage.DataFolder;

    /// <summary>Returns the folder of the player who is signed in.</summary>
    public static string GetCurrent(string home) => GetSignedInGuests(home) is [.., var latest] ? latest : home;

    /// <summary>Signs in the player with this passphrase as a guest.</summary>
    /// <param name="onCompleted">Gets whether the passphrase belongs to a player; null if the service didn't respond.</param>
    public static void SignInAsGuest(string passphrase, Action<bool?> onCompleted)
    {
        // A guest who has played here before can also sign in offline.
        if (FindFolderByPassphrase(passphrase) is { } knownFolder)
        {
            SignIn(knownFolder, passphrase, newSecret: null);
            onCompleted(true);
            return;
        }
        // The guest's folder needs a secret of its own. The current one belongs to the player who is signed in.
        PlayerSecret.RequestNew(secret =>
        {
            if (secret is null) onCompleted(null);
            else SignInNewGuest(passphrase, secret, onCompleted);
        });
    }

    /// <summary>Signs out the guest, and continues with the player who was signed in before. The guest's folder stays for the next time.</summary>
    public static void SignOutGuest() => RestartWith(GetSignedInGuests(Home).SkipLast(1));

    private static void SignInNewGuest(string passphrase, string secret, Action<bool?> onCompleted)
    {
        var request = new Request(Const.GetCloudUrl(ComputerPaths.Join))
        {
            Body = JsonConvert.SerializeObject(new Passphrase(passphrase)),
            Headers = PlayerSecret.CreateHeaders(secret),
            TimeoutSeconds = RequestTimeoutSeconds,
        };
        ServiceClient.Send<JoinResponse>(request, response =>
        {
            if (response.Player is { } player) SignIn(GetFolder(player.Id), passphrase, secret);
            onCompleted(response.Player is not null);
        }, _ => onCompleted(null));
    }

    /// <summary>Returns the folders of the guests who are signed in. The last one is playing; the others continue when it signs out.</summary>
    private static List<string> GetSignedInGuests(string home)
    {
        var file = Path.Combine(home, GuestsFolder, SignedInFile);
        if (!File.Exists(file)) return [];
        return [.. File.ReadAllLines(file).Where(SafeFile.IsSafeFileName).Select(name => Path.Combine(home, GuestsFolder, name)).Where(Directory.Exists)];
    }

    private static string? FindFolderByPassphrase(string passphrase)
    {
        var guests = Path.Combine(Home, GuestsFolder);
        if (!Directory.Exists(guests)) return null;
        return Directory.GetDirectories(guests).Where(static folder => folder != Stage.DataFolder)
            .FirstOrDefault(folder => TryUseStore(folder, store => store.GetText(PassphraseDialog.PrefKey) == passphrase));
    }

    /// <summary>
    /// Returns the folder in which the player has played as a guest, or a new one. A player can have several folders: if they were signed out
    /// remotely, somebody else may have continued in the first one.
    /// </summary>
    private static string GetFolder(string playerId)
    {
        var signedIn = GetSignedInGuests(Home);
        var candidates = Enumerable.Range(1, int.MaxValue)
            .Select(number => Path.Combine(Home, GuestsFolder, GetFolderName(number == 1 ? playerId : $"{playerId} {number}")))
            .Except(signedIn);
        return candidates.TakeWhile(Directory.Exists).FirstOrDefault(folder => GetPlayerId(folder) == playerId)
            ?? candidates.First(folder => !Directory.Exists(folder) || GetPlayerId(folder) == "");
    }

    /// <summary>Returns the id of the player who is signed in with this folder; empty if there is none.</summary>
    private static string GetPlayerId(string folder)
    {
        var playerId = "";
        TryUseStore(folder, store =>
        {
            playerId = store.GetText(CPlayerPrefs.GetKZRKey(PrefKeys.FaceBookID));
            return playerId != "";
        });
        return playerId;
    }

    /// <summary>Returns the result of the function, or false if the store can't be opened because the game is running in another window.</summary>
    private static bool TryUseStore(string folder, Func<Store, bool> use)
    {
        try
        {
            using var store = new Store(folder);
            return use(store);
        }
        catch (StoreInUseException) { return false; }
    }

    /// <summary>Prepares the folder of a guest and restarts the game with it.</summary>
    /// <param name="newSecret">Null if the folder already has a secret of this player.</param>
    private static void SignIn(string folder, string passphrase, string? newSecret)
    {
        var isPrepared = TryUseStore(folder, store =>
        {
            if (newSecret is not null) store.SetText(PlayerSecret.PrefKey, newSecret);
            store.SetText(PassphraseDialog.PrefKey, passphrase);
            // The guest has already done these things on another computer.
            foreach (var key in new[] { ServiceSocialPlatform.LoggedInKey, PrefKeys.PrivacyPolicyShown, CPlayerPrefs.GetKZRKey(PrefKeys.FbLoginGiftClaimed) })
                store.SetInt(key, 1);
            return true;
        });
        if (isPrepared) RestartWith(GetSignedInGuests(Home).Where(other => other != folder).Append(folder));
        else Toast.Instance?.ShowMessage("Your game is open in another window.", 3);
    }

    private static void RestartWith(IEnumerable<string> signedInGuests)
    {
        SafeFile.Write(Path.Combine(Home, GuestsFolder, SignedInFile), string.Join('\n', signedInGuests.Select(Path.GetFileName)));
        ShouldRestart = true;
        Stage.Quit();
    }

    /// <summary>Returns a hash, because the id comes from the service and must not be used as a part of a path.</summary>
    private static string GetFolderName(string playerId) =>
        Convert.ToHexStringLower(SHA256.HashData(Encoding.UTF8.GetBytes(ServiceConnection.Address + playerId)))[..FolderNameLength];
}
