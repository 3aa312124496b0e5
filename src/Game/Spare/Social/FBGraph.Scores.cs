namespace Quillet.Game;

// The scores of the player and their friends.
public static partial class FBGraph
{
    private const int MaxScores = 20;

    public static void GetScores() => Manager.Platform.GetFriends(static response =>
    {
        if (response?.List is null) return;
        var players = response.List.Append(CUtils.CreateOwnFriendItem());
        Manager.Scores = [.. players.OrderByDescending(static player => player.GetScore()).Take(MaxScores)];
    });

    /// <summary>Sends the player's score to the service. If the player isn't signed in, asks them to sign in instead.</summary>
    public static void PostScore(int score, Action<bool>? callback = null)
    {
        if (!FBLogin.HavePublishActions)
        {
            DialogController.Instance?.ShowDialog(DialogType.PromptForPublishDialog, DialogShow.OVER_CURRENT);
            return;
        }
        Records.UploadScore($"{score}", succeeded =>
        {
            callback?.Invoke(succeeded);
            GetScores();
        });
    }
}
