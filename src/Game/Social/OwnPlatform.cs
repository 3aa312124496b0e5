/*
 * Implements the social platform with requests sent through Ask, whose answers go to the caller's
 * callback. The sign-in flag is stored in preferences, while IsInitialized starts as false in each
 * run until Init's posted action sets it.
 */
using Quillet.Service;

namespace Quillet.Game;

/// <summary>The game's own service as that place. Who has logged in stays so until they log out, also over a restart.</summary>
public sealed class OwnPlatform : ISocialPlatform
{
    /// <summary>
    /// Contains the service's address, so a sign-in at one address doesn't count at another.
    /// </summary>
    private static string Key => PrefKeys.SignedIn + OwnService.Address;

    public bool IsInitialized { get; private set; }

    public bool IsLoggedIn
    {
        get => UPlayerPrefs.GetBool(Key, false);
        private set => UPlayerPrefs.SetBool(Key, value);
    }

    public void Init(Action ready) => Stage.Post(() =>
    {
        // Set first, so that ready already sees true.
        IsInitialized = true;
        ready();
    });

    public void LogIn(SignIn who, Action done) => Ask.For<Profile>(FriendPaths.SignIn, who with { Level = Data.LevelData.CurrentAbsUnlockLevel }, me =>
    {
        // A null profile or an empty Id stores false, even over an earlier sign-in. Since done
        // runs either way, callers must check IsLoggedIn.
        IsLoggedIn = me is { Id.Length: > 0 };
        done();
    });

    public void LogOut() => IsLoggedIn = false;

    public void GetPlayerInfo(Action<Profile?> answered) => Ask.For(FriendPaths.Me, new { }, answered);
    public void GetFriends(Action<People?> answered) => Ask.For(FriendPaths.All, new { }, answered);
    public void GetInvitableFriends(Action<People?> answered) => Ask.For(FriendPaths.Invitable, new { }, answered);
    public void Invite(IReadOnlyList<string> ids, Action<Invited?> answered) => Ask.For(FriendPaths.Invite, new Invitation(ids), answered);

    /// <summary>
    /// An empty parameter name also drops text and value, and a null value is logged as an empty
    /// string.
    /// </summary>
    public void LogAppEvent(string name, string parameter, string text, float? value = null) =>
        GameAnalytics.LogAppEvent(name, parameter == "" ? null : new Dictionary<string, string> { [parameter] = text, ["value"] = $"{value}" });
}
