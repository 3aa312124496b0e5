using System.Security.Cryptography;
using System.Text;
using Newtonsoft.Json;
using Quillet.Service;

namespace Quillet.Game;

/// <summary>Signs in players as guests, who share a computer with its owner. Each guest has their own folder in <see cref="PlayerFolder.Guests"/>.</summary>
public static class GuestSignIn
{
    private const int RequestTimeoutSeconds = 5, FolderNameLength = 16;

    /// <summary>Signs in the player to whom the passphrase belongs, and restarts the game for them.</summary>
    /// <param name="onCompleted">Called with whether the passphrase is correct; null if the service didn't respond.</param>
    public static void SignIn(string passphrase, Action<bool?> onCompleted)
    {
        // If the guest has played on this computer before, no request is needed, so they can also sign in offline.
        if (FindFolderByPassphrase(passphrase) is { } knownFolder)
        {
            Open(knownFolder, passphrase, newSecret: null);
            onCompleted(true);
            return;
        }
        // Request a new secret for the guest. The current one authenticates the player who is signed in now.
        PlayerSecret.RequestNew(secret =>
        {
            if (secret is null) onCompleted(null);
            else SignInNewGuest(passphrase, secret, onCompleted);
        });
    }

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
            if (response.Player is { } player) Open(GetFolder(player.Id), passphrase, secret);
            onCompleted(response.Player is not null);
        }, _ => onCompleted(null));
    }

    /// <summary>Prepares the data folder of a guest, and restarts the game with it.</summary>
    /// <param name="newSecret">The guest's new secret; null if the folder already has one.</param>
    private static void Open(string folder, string passphrase, string? newSecret)
    {
        var isPrepared = TryUseStore(folder, store =>
        {
            if (newSecret is not null) store.SetText(SecretStore.PrefKey, newSecret);
            store.SetText(PassphraseDialog.PrefKey, passphrase);
            // Skip the sign-in, the privacy policy and the gift for signing in. The guest has already had these on another computer.
            store.SetInt(ServiceSocialPlatform.LoggedInKey, 1);
            store.SetInt(PrefKeys.PrivacyPolicyShown, 1);
            store.SetInt(CPlayerPrefs.GetKZRKey(PrefKeys.FbLoginGiftClaimed), 1);
        });
        if (isPrepared) PlayerFolder.RestartAsGuest(folder);
        else Toast.Instance?.ShowMessage("Your game is open in another window.", 3);
    }

    private static string? FindFolderByPassphrase(string passphrase)
    {
        if (!Directory.Exists(PlayerFolder.Guests)) return null;
        return Directory.GetDirectories(PlayerFolder.Guests).Where(static folder => folder != Stage.DataFolder)
            .FirstOrDefault(folder => ReadText(folder, PassphraseDialog.PrefKey) == passphrase);
    }

    /// <summary>
    /// Returns the folder in which this player has played as a guest before, or a new one. Folders of other players are skipped. A player can have
    /// several folders: if the player was signed out from another computer, somebody else may have continued in the first folder.
    /// </summary>
    private static string GetFolder(string playerId)
    {
        var signedIn = PlayerFolder.GetSignedInGuests(PlayerFolder.Home);
        string? unusedFolder = null;
        for (var number = 1; ; number++)
        {
            var name = GetFolderName(number == 1 ? playerId : $"{playerId} {number}");
            var folder = Path.Combine(PlayerFolder.Guests, name);
            if (signedIn.Contains(folder)) continue;
            if (!Directory.Exists(folder)) return unusedFolder ?? folder;
            var ownerId = GetPlayerId(folder);
            if (ownerId == playerId) return folder;
            if (ownerId == "") unusedFolder ??= folder;
        }
    }

    /// <summary>Returns the name of a guest's folder. It is a hash, because an id from the service could be an unsafe path.</summary>
    private static string GetFolderName(string playerId) =>
        Convert.ToHexStringLower(SHA256.HashData(Encoding.UTF8.GetBytes(ServiceConnection.Address + playerId)))[..FolderNameLength];

    /// <summary>Returns the id of the player to whom a data folder belongs; empty if nobody has signed in with it.</summary>
    private static string GetPlayerId(string folder) => ReadText(folder, CPlayerPrefs.GetKZRKey(PrefKeys.FaceBookID));

    /// <summary>Reads a text from the data in a folder. Returns an empty text if there is none, or if another window of the game is using the folder.</summary>
    private static string ReadText(string folder, string key)
    {
        var text = "";
        TryUseStore(folder, store => text = store.GetText(key));
        return text;
    }

    /// <summary>Opens the data in a folder and passes it to an action. Returns false if another window of the game is using the folder.</summary>
    private static bool TryUseStore(string folder, Action<Store> use)
    {
        try
        {
            using var store = new Store(folder);
            use(store);
            return true;
        }
        catch (StoreInUseException) { return false; }
    }
}
