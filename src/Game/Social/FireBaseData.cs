using Newtonsoft.Json;
using Quillet.Service;

namespace Quillet.Game;

/// <summary>
/// Stores the player's account, friends and gifts. Setting a value also saves it. Only some values from the service, such as <see cref="Gifts"/>,
/// aren't saved, but loaded again at each start. These values were always stored by <see cref="CPlayerPrefs"/>; new ones use <see cref="PrefData{T}"/>.
/// </summary>
public sealed class FireBaseData : IData
{
    // ---- the player ----

    /// <summary>The player's id, or empty if the player has never signed in.</summary>
    public string FBUserID { get; set => CPlayerPrefs.SetString(PrefKeys.FaceBookID, field = value); } = CPlayerPrefs.GetString(PrefKeys.FaceBookID);

    public string FBUsername { get; set => CPlayerPrefs.SetString(PrefKeys.FaceBookName, field = value); } = CPlayerPrefs.GetString(PrefKeys.FaceBookName);
    public string FBUserEmail { get; set => CPlayerPrefs.SetString(PrefKeys.FaceBookUserEmail, field = value); } =
        CPlayerPrefs.GetString(PrefKeys.FaceBookUserEmail);

    /// <summary>The name of the player's picture, which is one of the game's own pictures. Not an address.</summary>
    public string FaceBookImageUrl { get; set => CPlayerPrefs.SetString(PrefKeys.FaceBookImageURL, field = value); } =
        CPlayerPrefs.GetString(PrefKeys.FaceBookImageURL);

    /// <summary>How often the dialog for signing in was shown today.</summary>
    public int FacebookPanelShowTimes { get; set => CPlayerPrefs.SetInt(PrefKeys.PlayerPopFacebookPanelTimes, field = value); } =
        CPlayerPrefs.GetInt(PrefKeys.PlayerPopFacebookPanelTimes);

    /// <summary>The player's friend code. Other players enter it to become friends. Empty until the service has sent it.</summary>
    public string FriendCode { get; set; } = "";

    /// <summary>
    /// The name and picture with which the player last signed in. If the player has never signed in, their name and picture in the tournament.
    /// </summary>
    public SignInRequest Appearance
    {
        get
        {
            if (FBUsername != "") return new(FBUsername, FaceBookImageUrl);
            var tournament = Data.WeekendRankData;
            return new(tournament.UserName.Value, Service.PlayerAppearance.GetPictureName(tournament.HeadIndex.Value));
        }
    }

    // ---- friends ----

    /// <summary>The friends whom the player has invited or added by friend code, by their ids.</summary>
    public Dictionary<string, FBFriendItem> Friends
    {
        get;
        set
        {
            field = value;
            SaveFriends(PrefKeys.FireBaseFriendDictionary, value);
        }
    } = CUtils.GetFireBaseDictionary(PrefKeys.FireBaseFriendDictionary);

    /// <summary>
    /// Computer players whose levels are close to the player's, by their ids. The map and the ranking show them like friends, even if the player hasn't
    /// invited them yet.
    /// </summary>
    public Dictionary<string, FBFriendItem> FakeFriends
    {
        get;
        set
        {
            field = value;
            SaveFriends(PrefKeys.FireBaseFakeFriendDictionary, value);
        }
    } = CUtils.GetFireBaseDictionary(PrefKeys.FireBaseFakeFriendDictionary);

    /// <summary>
    /// All <see cref="Friends"/>, followed by the <see cref="FakeFriends"/> who aren't friends yet, by their ids. Each read creates a new dictionary.
    /// </summary>
    public Dictionary<string, FBFriendItem> listFriend
    {
        get
        {
            var all = new Dictionary<string, FBFriendItem>(Friends);
            foreach (var (id, friend) in FakeFriends)
                if (!all.ContainsKey(ComputerFriend.ToFriendId(id))) all.Add(id, friend);
            return all;
        }
    }

    /// <summary>A number that increases whenever the friends change.</summary>
    public int FriendsVersion { get; private set; }

    public bool FireBaseFriendDownLoadFinished { get; set; }

    // ---- gifts ----

    /// <summary>The gifts from friends that are in the player's inbox on the service.</summary>
    public List<Gift> Gifts { get => field; set => field = value ?? []; } = [];

    public FriendGifts FriendGifts { get; } = new();

    /// <summary>The rewards of the weekly ranking that are in the player's inbox. Call <see cref="SaveGiftList"/> to save changes.</summary>
    public List<Gift> giftList { get; } = CUtils.GetPlayerDataPlayerPrefs<List<Gift>>(PrefKeys.PlayerRewardGifts);

    public void Initilize() { }

    public void SaveGiftList()
    {
        CPlayerPrefs.SetString(PrefKeys.PlayerRewardGifts, JsonConvert.SerializeObject(giftList));
        CPlayerPrefs.Save();
    }

    private void SaveFriends(string key, object friends)
    {
        FriendsVersion++;
        CPlayerPrefs.SetString(key, JsonConvert.SerializeObject(friends));
    }
}
