using Quillet.Service;

namespace Quillet.Game;

/// <summary>Claims rewards that each player gets only once. If the player uses several computers, the service decides which one gets the reward.</summary>
public static class OneTimeRewards
{
    /// <param name="kind">The kind of reward: one of the constants in <see cref="ClaimRewardRequest"/>.</param>
    /// <param name="onResponse">Called with whether this computer gets the reward, or null if the service didn't respond.</param>
    public static void Claim(string kind, string name, Action<bool?> onResponse) =>
        ServiceClient.Send<ClaimRewardResponse>(ClaimRewardRequest.Path, new ClaimRewardRequest(kind, name), response => onResponse(response?.IsYours));

    /// <summary>Shows a message that says why the player doesn't get a reward.</summary>
    /// <param name="isMine">The value that the callback of <see cref="Claim"/> has received.</param>
    public static void ShowFailure(bool? isMine) =>
        Toast.Instance?.ShowMessage(isMine is null ? "No answer. Try again later." : "You've already had this on your other computer.", 3);
}
