/*
 * Covers how a player gets friends: which sidebar tabs open up on the way, and what happens when
 * two players enter each other's codes. Ann plays in the running game, while Ben exists only as
 * requests handed straight to the service. The second test depends on its order, since Ben must
 * have added Ann before she enters his code.
 */
using System.Text;
using Newtonsoft.Json;
using Quillet.Service;
using Quillet.Tests.Service;

namespace Quillet.Tests;

/// <summary>Two players beside each other, each with the other's code.</summary>
public class MeetingTests : ComputersTest
{
    /// <summary>The inbox leads to friends and their codes, and in the ranking they are sent coins. Who plays alone gets both later.</summary>
    [Fact]
    public void FriendsWaitForNoLevel()
    {
        AppFacade.Instance.GetSceneLoadManager.LoadScene(SceneNames.Map);
        PlayUntil(static () => SceneComponents.Find<MapSidebar>() is not null);
        Assert.Equal((false, false), Doors());
        SignIn("Ann");
        // Signing in opens the inbox alone; the ranking also needs a friend.
        Assert.Equal((true, false), Doors());
        FBGraph.CacheFriends([new() { id = "Ben", name = "Ben" }]);
        Assert.Equal((true, true), Doors());

        static (bool Inbox, bool Ranking) Doors() => (IsOpen(MapTab.Inbox), IsOpen(MapTab.Ranking));
        // Finds the sidebar again at each call and reads whether the tab's button is active.
        static bool IsOpen(int tab) => SceneComponents.Find<MapSidebar>()!.FindButton(tab)!.Active;
    }

    /// <summary>The second one hears that they are friends already, and sees it.</summary>
    [Fact]
    public void WhoIsSlowerHasTheFriendAtOnceToo()
    {
        SignIn("Ann");
        var secrets = new Secrets();
        // Ben has to sign in first, because his answer carries the code that Ann types later.
        var ben = Say<Profile>(FriendPaths.SignIn, new SignInRequest("Ben", "avatar_3"));
        Assert.Equal(AddFriendStatus.Friends, Say<AddFriendResponse>(FriendPaths.AddFriend, new AddFriendRequest(Player.FireBaseData.FriendCode)).Result);
        // The service already counts them as friends, but Ann's game hasn't heard of it.
        Assert.Empty(Player.FireBaseData.Friends);

        DialogController.instance!.ShowDialog(DialogType.InviteFriends);
        PlayFor(1);
        ((InviteFriendDialog)CurrentDialog!).SelectTap(1);
        PlayFor(0.5f);
        CurrentDialog!.Node.FindDeep<TextField>()!.Text = ben.Code;
        Tap(CurrentDialog.Node.FindDeep("Meet")!);
        PlayUntil(static () => Toast.instance?.currentAToast?.msg == "You're already friends.");
        // The toast alone isn't enough: the refused request must also bring Ben into Ann's list.
        PlayUntil(static () => Player.FireBaseData.Friends.Values.Any(static friend => friend.name == "Ben"));

        // Asks the service as Ben, without the game's network code, and blocks until the answer is
        // there.
        T Say<T>(string path, object question)
        {
            var call = new ServiceRequest("POST", path, "", JsonConvert.SerializeObject(question)) { Authorization = secrets.GetHeader(Service, "ben") };
            var answer = Service.Handle(call, TestContext.Current.CancellationToken).Result;
            return JsonConvert.DeserializeObject<T>(Encoding.UTF8.GetString(answer.Bytes))!;
        }
    }
}
