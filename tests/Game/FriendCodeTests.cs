using System.Text;
using Newtonsoft.Json;
using Quillet.Service;
using Quillet.Tests.Service;

namespace Quillet.Tests;

/// <summary>Players who become friends by entering each other's codes.</summary>
public class FriendCodeTests : SeveralComputersTest
{
    /// <summary>
    /// The inbox opens with the login, and the ranking with the first friend. Players without friends unlock both at later levels.
    /// </summary>
    [Fact]
    public void InboxAndRankingOpenWithFriendsAtAnyLevel()
    {
        LoadScene(SceneNames.Map);
        PlayUntil(static () => SceneComponents.Find<MapSidebar>() is not null);
        Assert.Equal((false, false), GetOpenTabs());
        SignIn("Ann");
        Assert.Equal((true, false), GetOpenTabs());
        FBGraph.CacheFriends([new() { id = "Ben", name = "Ben" }]);
        Assert.Equal((true, true), GetOpenTabs());

        static (bool Inbox, bool Ranking) GetOpenTabs() => (IsOpen(MapTab.Inbox), IsOpen(MapTab.Ranking));
        static bool IsOpen(int tab) => SceneComponents.Find<MapSidebar>()!.FindButton(tab)!.Active;
    }

    /// <summary>
    /// This game belongs to Ann. Ben becomes her friend by entering her friend code on his computer. Ann's list of friends shows him only after she has
    /// entered his code, too. At the end, Ann removes Ben from the list.
    /// </summary>
    [Fact]
    public void FriendsMeetWithCodesAndPart()
    {
        SignIn("Ann");
        PlayUntil(static () => Player.FireBaseData.FriendCode != "");
        var secrets = new DeviceSecrets();
        var ben = Send<Profile>(FriendPaths.SignIn, new SignInRequest("Ben", "avatar_3"));
        Dialogs.ShowDialog(DialogType.InviteFriends);
        PlayFor(1);
        ((InviteFriendDialog)CurrentDialog!).SelectTab(1);
        PlayFor(0.5f);
        Tap(CurrentDialog!.Node.FindDeep("Copy")!);
        var result = Send<AddFriendResponse>(FriendPaths.AddFriend, new AddFriendRequest(Stage.Input.Clipboard.Text)).Result;
        Assert.Equal(AddFriendStatus.Friends, result);
        Assert.Empty(Player.FireBaseData.Friends);

        EnterCode("ABCD-2345", "Nobody has this code.");
        EnterCode(FriendCodes.FormatCode(ben.Code), "You're already friends.");
        PlayUntil(static () => Player.FireBaseData.Friends.Values.Any(static friend => friend.name == "Ben"));

        Dialogs.ShowDialog(DialogType.Friends, DialogShow.REPLACE_CURRENT);
        PlayUntil(static () => CurrentDialog is FriendsDialog { isAnimPlaying: false });
        // The first button opens a question, and the second one answers it.
        PressButton("End");
        PlayUntil(static () => CurrentDialog is RemoveFriendDialog);
        PressButton("End");
        PlayUntil(static () => Player.FireBaseData.Friends.Count == 0);
        Assert.Empty(Send<FriendListResponse>(FriendPaths.GetFriends, new { }).List);

        static void EnterCode(string code, string message)
        {
            CurrentDialog!.Node.FindDeep<TextField>()!.Text = code;
            Tap(CurrentDialog.Node.FindDeep("Meet")!);
            PlayUntil(() => Toast.Instance?.currentAToast?.Text == message);
        }

        // Sends a request as Ben.
        T Send<T>(string path, object body)
        {
            var request = new ServiceRequest("POST", path, "", JsonConvert.SerializeObject(body)) { Authorization = secrets.GetHeader(Service, "ben") };
            var response = Service.Handle(request, TestContext.Current.CancellationToken).Result;
            return JsonConvert.DeserializeObject<T>(Encoding.UTF8.GetString(response.Bytes))!;
        }
    }
}
