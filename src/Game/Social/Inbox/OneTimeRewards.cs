using Quillet.Service;

namespace Quillet.Game;

/// <summary>Claims rewards that a player gets only once, even on several computers. The service decides which computer gets them.</summary>
public static class OneTimeRewards
{
    /// <param name="kind">One of the constants of <see cref="ClaimRewardRequest"/>.</param>
    /// <param name="onResponse">Called with whether the reward belongs to this computer, or null if the service didn't respond.</param>
    public static void Claim(string kind, string name, Action<bool?> onResponse) =>
        ServiceClient.Send<ClaimRewardResponse>(ClaimRewardRequest.Path, new ClaimRewardRequest(kind, name), response => onResponse(response?.IsYours));

    /// <summary>Tells the player why there is no reward.</summary>
    /// <param name="isMine">The value that <see cref="Claim"/> has returned.</param>
    public static void ShowFailure(bool? isMine) =>
        Toast.Instance?.ShowMessage(isMine is null ? "No answer. Try again later." : "You've already had this on your other computer.", 3);
}
