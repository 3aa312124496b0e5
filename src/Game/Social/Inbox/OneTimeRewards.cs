using Quillet.Service;

namespace Quillet.Game;

/// <summary>Whether the player gets a reward, and why not.</summary>
public enum ClaimResult
{
    Granted,

    /// <summary>The player has already got the reward on another computer.</summary>
    AlreadyClaimed,

    NoResponse,
}

/// <summary>Claims rewards that each player gets only once. If the player uses several computers, the service decides which one gets the reward.</summary>
public static class OneTimeRewards
{
    /// <param name="kind">The kind of reward: one of the constants in <see cref="ClaimRewardRequest"/>.</param>
    public static void Claim(string kind, string name, Action<ClaimResult> onCompleted) =>
        ServiceClient.Send<ClaimRewardResponse>(ClaimRewardRequest.Path, new ClaimRewardRequest(kind, name), response => onCompleted(GetResult(response)));

    /// <summary>Shows a message that says why the player doesn't get a reward.</summary>
    public static void ShowFailure(ClaimResult result) => Toast.Instance?.ShowMessage(
        result == ClaimResult.NoResponse ? "No answer. Try again later." : "You've already had this on your other computer.", 3);

    private static ClaimResult GetResult(ClaimRewardResponse? response)
    {
        if (response is null) return ClaimResult.NoResponse;
        return response.IsYours ? ClaimResult.Granted : ClaimResult.AlreadyClaimed;
    }
}
