using Quillet.Service;

namespace Quillet.Game;

/// <summary>Where players have names and friends. It always answers, on the main thread: with nothing when it can't.</summary>
public interface ISocialPlatform
{
    bool IsInitialized { get; }
    bool IsLoggedIn { get; }

    void Init(Action ready);
    /// <summary>Afterwards <see cref="IsLoggedIn"/> tells whether it went well.</summary>
    void LogIn(SignIn who, Action done);
    void LogOut();

    void GetPlayerInfo(Action<Profile?> answered);
    void GetFriends(Action<People?> answered);
    void GetInvitableFriends(Action<People?> answered);
    void Invite(IReadOnlyList<string> ids, Action<Invited?> answered);
    void LogAppEvent(string name, string parameter, string text, float? value = null);
}
