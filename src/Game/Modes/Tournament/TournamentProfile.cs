using Quillet.Service;

namespace Quillet.Game;

/// <summary>Chooses the name and the picture under which others see the player in the tournament.</summary>
internal static class TournamentProfile
{
    /// <summary>The maximum length of a player's name, in characters.</summary>
    private const int MaxNameLength = 10;

    private const int AvatarCount = 50;

    private static WeekendRankData State => Data.WeekendRankData;

    /// <summary>Chooses a name and an avatar at random if the player has none yet.</summary>
    public static void ChooseIfMissing()
    {
        if (string.IsNullOrEmpty(State.UserName.Value)) State.UserName.Value = PickName();
        if (State.HeadIndex.Value < 0) State.HeadIndex.Value = Stage.Random.Between(0, AvatarCount);
    }

    /// <summary>Uses the picture of the account with which the player has signed in. Also uses its name, unless the player has typed a name.</summary>
    public static void UseAccount()
    {
        if (PlayerAppearance.FindPictureNumber(Data.FireBaseData.FaceBookImageUrl) is { } pictureNumber) State.HeadIndex.Value = pictureNumber;
        var hasTypedName = State.UserNameState.Value == WeekendRankData.TypedName;
        if (hasTypedName || Data.FireBaseData.FBUsername is not { Length: > 0 } name) return;
        State.UserName.Value = name.Length > MaxNameLength ? name[..MaxNameLength] : name;
        State.UserNameState.Value = WeekendRankData.FacebookName;
    }

    private static string PickName()
    {
        try
        {
            var pool = DataHepler.LoadLocalAsset<NamePool>($"{Const.ConfigBundleFolder}/names", "names")!;
            return Stage.Random.Pick([.. pool.BoyNames, .. pool.GirlNames]);
        }
        catch (Exception error)
        {
            KeelLog.Log.Exception(error);
            return "null";
        }
    }
}
