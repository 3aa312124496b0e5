using Newtonsoft.Json;
using Quillet.Service;

namespace Quillet.Game;

/// <summary>Who the player and their friends are to the service. All but the gifts of friends is stored when it is set.</summary>
public sealed class FireBaseData : IData
{
    private Dictionary<string, FBFriendItem> fakes = [];

    /// <summary>Empty for a player who never logged in.</summary>
    public string FBUserID { get; set => CPlayerPrefs.SetString(PrefKeys.FaceBookID, field = value); } = CPlayerPrefs.GetString(PrefKeys.FaceBookID);
    public string FBUsername { get; set => CPlayerPrefs.SetString(PrefKeys.FaceBookName, field = value); } = CPlayerPrefs.GetString(PrefKeys.FaceBookName);
    public string FBUserEmail { get; set => CPlayerPrefs.SetString(PrefKeys.FaceBookUserEmail, field = value); } =
        CPlayerPrefs.GetString(PrefKeys.FaceBookUserEmail);
    /// <summary>One of the game's own pictures.</summary>
    public string FaceBookImageUrl { get; set => CPlayerPrefs.SetString(PrefKeys.FaceBookImageURL, field = value); } =
        CPlayerPrefs.GetString(PrefKeys.FaceBookImageURL);
    /// <summary>How often it was offered today to log in.</summary>
    public int FacebookPanelShowTimes { get; set => CPlayerPrefs.SetInt(PrefKeys.PlayerPopFacebookPanelTimes, field = value); } =
        CPlayerPrefs.GetInt(PrefKeys.PlayerPopFacebookPanelTimes);

    /// <summary>Who enters it becomes a friend. Empty until the service has told it.</summary>
    public string FriendCode { get; set; } = "";

    /// <summary>By their ids: first the real ones, then those who are made up. It is a new one each time.</summary>
    public Dictionary<string, FBFriendItem> listFriend
    {
        get
        {
            var all = new Dictionary<string, FBFriendItem>(Friends);
            foreach (var (id, fake) in fakes)
                if (!all.ContainsKey(ComputerFriend.ToFriendId(id))) all.Add(id, fake);
            return all;
        }
        set => Keep(PrefKeys.FireBaseFriendDictionary, Friends = value);
    }

    /// <summary>Only those whom the player has met or invited.</summary>
    public IReadOnlyDictionary<string, FBFriendItem> Friends { get; private set; } = new Dictionary<string, FBFriendItem>();

    /// <summary>Whom the service has made up, so that nobody plays alone.</summary>
    public Dictionary<string, FBFriendItem> FakeFriends
    {
        get => fakes;
        set => Keep(PrefKeys.FireBaseFakeFriendDictionary, fakes = value ?? []);
    }

    /// <summary>Goes up with each change of friends.</summary>
    public int FriendsVersion { get; private set; }
    public bool FireBaseFriendDownLoadFinished { get; set; }

    /// <summary>What friends have sent, as the service knows it.</summary>
    public List<Gift> Gifts { get => field; set => field = value ?? []; } = [];
    public FriendGifts FriendGifts { get; } = new();
    /// <summary>Rewards of the ranking that wait in the inbox. <see cref="SaveGiftList"/> keeps them.</summary>
    public List<Gift> giftList { get; private set; } = [];

    /// <summary>How the player appeared last, or appears in the tournament.</summary>
    public SignInRequest Appearance => FBUsername != "" ? new(FBUsername, FaceBookImageUrl)
        : new(Data.WeekendRankData.UserName.Value, Service.PlayerAppearance.GetPictureName(Data.WeekendRankData.HeadIndex.Value));

    public void Initilize()
    {
        Friends = CUtils.GetFireBaseDictionary(PrefKeys.FireBaseFriendDictionary);
        fakes = CUtils.GetFireBaseDictionary(PrefKeys.FireBaseFakeFriendDictionary);
        giftList = CUtils.GetPlayerDataPlayerPrefs<List<Gift>>(PrefKeys.PlayerRewardGifts);
    }

    public void SaveGiftList()
    {
        CPlayerPrefs.SetString(PrefKeys.PlayerRewardGifts, JsonConvert.SerializeObject(giftList));
        CPlayerPrefs.Save();
    }

    private void Keep(string key, object friends)
    {
        FriendsVersion++;
        CPlayerPrefs.SetString(key, JsonConvert.SerializeObject(friends));
    }
}
