using Quillet.Service;

namespace Quillet.Game;

// This part chooses the name and the picture under which others see the player in the tournament.
public sealed partial class WeekendRankManager
{
    /// <summary>The maximum length of a player's name, in characters.</summary>
    public const int MaxUserNameLength = 10;

    private const int AvatarCount = 50;

    /// <summary>Chooses a name and an avatar for a new player.</summary>
    private void ChooseAppearance()
    {
        if (string.IsNullOrEmpty(State.UserName.Value)) State.UserName.Value = PickUserName();
        if (State.HeadIndex.Value < 0) State.HeadIndex.Value = PickAvatar();
    }

    public string PickUserName()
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

    public int PickAvatar() => Stage.Random.Between(0, AvatarCount);

    /// <summary>
    /// Called when the player has signed in. Uses the account's picture in the tournament. Also uses the account's name, unless the player has typed
    /// a name.
    /// </summary>
    private void OnFaceBookUserInfoLoaded()
    {
        RequestRanking();
        if (PlayerAppearance.FindPictureNumber(Data.FireBaseData.FaceBookImageUrl) is { } pictureNumber) State.HeadIndex.Value = pictureNumber;
        var hasTypedName = State.UserNameState.Value == WeekendRankData.TypedName;
        if (hasTypedName || Data.FireBaseData.FBUsername is not { Length: > 0 } name) return;
        State.UserName.Value = name.Length > MaxUserNameLength ? name[..MaxUserNameLength] : name;
        State.UserNameState.Value = WeekendRankData.FacebookName;
    }
}
