using Newtonsoft.Json;
using Quillet.Service;

namespace Quillet.Game;

/// <summary>
/// Stores the player's account, friends and gifts. Values are saved when they are set, except for <see cref="Gifts"/>, which are loaded again.
/// </summary>
public sealed class FireBaseData : IData
{
    private Dictionary<string, FBFriendItem> computerFriends = [];

    /// <summary>Empty if the player has never signed in.</summary>
    public string FBUserID { get; set => CPlayerPrefs.SetString(PrefKeys.FaceBookID, field = value); } = CPlayerPrefs.GetString(PrefKeys.FaceBookID);

    public string FBUsername { get; set => CPlayerPrefs.SetString(PrefKeys.FaceBookName, field = value); } = CPlayerPrefs.GetString(PrefKeys.FaceBookName);
    public string FBUserEmail { get; set => CPlayerPrefs.SetString(PrefKeys.FaceBookUserEmail, field = value); } =
        CPlayerPrefs.GetString(PrefKeys.FaceBookUserEmail);

    /// <summary>The player's picture: the name of one of the game's own pictures, not an address.</summary>
    public string FaceBookImageUrl { get; set => CPlayerPrefs.SetString(PrefKeys.FaceBookImageURL, field = value); } =
        CPlayerPrefs.GetString(PrefKeys.FaceBookImageURL);

    /// <summary>How often the player was invited to sign in today.</summary>
    public int FacebookPanelShowTimes { get; set => CPlayerPrefs.SetInt(PrefKeys.PlayerPopFacebookPanelTimes, field = value); } =
        CPlayerPrefs.GetInt(PrefKeys.PlayerPopFacebookPanelTimes);

    /// <summary>Players who enter this code become the player's friends. Empty until the service has sent it.</summary>
    public string FriendCode { get; set; } = "";

    /// <summary>
    /// All friends by id: first the real ones, then those played by the computer. Reading this creates a new dictionary; setting it replaces the
    /// real friends only.
    /// </summary>
    public Dictionary<string, FBFriendItem> listFriend
    {
        get
        {
            var all = new Dictionary<string, FBFriendItem>(Friends);
            foreach (var (id, friend) in computerFriends)
                if (!all.ContainsKey(ComputerFriend.ToFriendId(id))) all.Add(id, friend);
            return all;
        }
        set
        {
            Friends = value;
            SaveFriends(PrefKeys.FireBaseFriendDictionary, value);
        }
    }

    /// <summary>The friends whom the player has met or invited, by id.</summary>
    public IReadOnlyDictionary<string, FBFriendItem> Friends { get; private set; } = new Dictionary<string, FBFriendItem>();

    /// <summary>Friends played by the computer. The service creates them so that nobody plays alone.</summary>
    public Dictionary<string, FBFriendItem> FakeFriends
    {
        get => computerFriends;
        set
        {
            computerFriends = value ?? [];
            SaveFriends(PrefKeys.FireBaseFakeFriendDictionary, computerFriends);
        }
    }

    /// <summary>Increases with each change of the friends.</summary>
    public int FriendsVersion { get; private set; }

    public bool FireBaseFriendDownLoadFinished { get; set; }

    /// <summary>The gifts of friends that the service holds for the player.</summary>
    public List<Gift> Gifts { get => field; set => field = value ?? []; } = [];

    public FriendGifts FriendGifts { get; } = new();

    /// <summary>Rewards of the ranking that wait in the inbox. Changes are only saved by <see cref="SaveGiftList"/>.</summary>
    public List<Gift> giftList { get; private set; } = [];

    /// <summary>The name and picture with which the player signed in last, or otherwise those used in the tournament.</summary>
    public SignInRequest Appearance => FBUsername != "" ? new(FBUsername, FaceBookImageUrl)
        : new(Data.WeekendRankData.UserName.Value, Service.PlayerAppearance.GetPictureName(Data.WeekendRankData.HeadIndex.Value));

    public void Initilize()
    {
        Friends = CUtils.GetFireBaseDictionary(PrefKeys.FireBaseFriendDictionary);
        computerFriends = CUtils.GetFireBaseDictionary(PrefKeys.FireBaseFakeFriendDictionary);
        giftList = CUtils.GetPlayerDataPlayerPrefs<List<Gift>>(PrefKeys.PlayerRewardGifts);
    }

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
