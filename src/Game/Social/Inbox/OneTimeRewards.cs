using Quillet.Service;

namespace Quillet.Game;

/// <summary>What a player wins once, however many computers they play on. The service says which of them has it.</summary>
public static class OneTimeRewards
{
    /// <param name="kind">One of those that <see cref="ClaimRewardRequest"/> names.</param>
    /// <param name="answered">Told whether it is the player's here; nothing if there was no answer.</param>
    public static void Claim(string kind, string name, Action<bool?> answered) =>
        ServiceClient.Send<ClaimRewardResponse>(ClaimRewardRequest.Path, new ClaimRewardRequest(kind, name), won => answered(won?.IsYours));

    /// <summary>Why nothing has come.</summary>
    public static void ShowFailure(bool? isMine) =>
        Toast.instance?.ShowMessage(isMine is null ? "No answer. Try again later." : "You've already had this on your other computer.", 3);
}
