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

    /// <summary>Ben has entered Ann's code already. When Ann enters Ben's code, she learns that they are friends, and her list is updated.</summary>
    [Fact]
    public void EnteringTheCodeOfAFriendUpdatesTheList()
    {
        SignIn("Ann");
        var secrets = new DeviceSecrets();
        var ben = Send<Profile>(FriendPaths.SignIn, new SignInRequest("Ben", "avatar_3"));
        var result = Send<AddFriendResponse>(FriendPaths.AddFriend, new AddFriendRequest(Player.FireBaseData.FriendCode)).Result;
        Assert.Equal(AddFriendStatus.Friends, result);
        Assert.Empty(Player.FireBaseData.Friends);

        Dialogs.ShowDialog(DialogType.InviteFriends);
        PlayFor(1);
        ((InviteFriendDialog)CurrentDialog!).SelectTab(1);
        PlayFor(0.5f);
        CurrentDialog!.Node.FindDeep<TextField>()!.Text = ben.Code;
        Tap(CurrentDialog.Node.FindDeep("Meet")!);
        PlayUntil(static () => Toast.Instance?.currentAToast?.Text == "You're already friends.");
        PlayUntil(static () => Player.FireBaseData.Friends.Values.Any(static friend => friend.name == "Ben"));

        // Sends a request as Ben.
        T Send<T>(string path, object body)
        {
            var request = new ServiceRequest("POST", path, "", JsonConvert.SerializeObject(body)) { Authorization = secrets.GetHeader(Service, "ben") };
            var response = Service.Handle(request, TestContext.Current.CancellationToken).Result;
            return JsonConvert.DeserializeObject<T>(Encoding.UTF8.GetString(response.Bytes))!;
        }
    }
}
