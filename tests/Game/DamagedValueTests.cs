using System.Text.RegularExpressions;

namespace Quillet.Tests;

/// <summary>
/// Somebody who has played in all rooms for a month opens the game on a Friday in November 2026, and one of their stored values is damaged.
/// That value is replaced; every room opens, and nothing else has changed.
/// </summary>
public sealed class DamagedValueTests : GameTest
{
    protected override StageOptions Options => base.Options with { Now = new DateTimeOffset(2026, 11, 13, 9, 0, 0, TimeSpan.Zero) };

    /// <summary>Once each of these shut its room at every start, or took the player from level 301 to 13.</summary>
    public static TheoryData<string, object> Found => new()
    {
        { "KZRunlocked_world", "x" },
        { "KZRunlocked_sub_world", -4 },
        { "KZRunlocked_level", "{}" },
        { "KZRcoins", "x" },
        { "KZRPlayerRewardGifts_Inbox_Rank", "[null]" },
        { "KZRcurrentShowDailyQuest", Reward },
        { "KZRmapSideQuestCurrentShow", Reward },
        { "KZRpb_s_iaplist", "[null]" },
        { "ButterflyUnlockLevel", Numbers },
        { "GP_unlock_level", -1 },
        { "KZRPlayerActivityConfig", Numbers },
        { "weekrank_rank", "[null]" },
    };

    private const string Reward = "its reward", Numbers = "its numbers";

    /// <summary>What is stored after a look at all rooms, but for what hangs on the moment.</summary>
    private static List<KeyValuePair<string, string>>? sound;

    private static DataManager Player => AppFacade.Instance.GetDataManager;

    [Theory, MemberData(nameof(Found))]
    public void ADamagedValueCostsItself(string key, object damage)
    {
        sound ??= [.. Look(null, "").Intersect(Look(null, ""))];
        Assert.Equal([], sound.Except(Look(key, damage)).Where(value => value.Key != key));
    }

    /// <summary>Each value of the month, damaged in some ways: ./test -explicit only -class "*DamagedValueTests"</summary>
    [Theory(Explicit = true)]
    [InlineData("x")]
    [InlineData("")]
    [InlineData("[null]")]
    [InlineData("{}")]
    [InlineData(Numbers)]
    [InlineData(-1)]
    [InlineData(int.MaxValue)]
    public void WhateverIsDamagedEveryRoomOpens(object damage)
    {
        UnpackMonth();
        var shut = new List<string>();
        foreach (var key in Stage.Store.Keys.Order().ToArray())
        {
            try { Look(key, damage); }
            catch (Exception error) { shut.Add($"{key}: {error.Message}"); }
            Errors.Clear();
        }
        Assert.True(shut.Count == 0, string.Join("\n", shut));
    }

    /// <summary>Starts with the month, goes through all rooms, and tells what is stored then.</summary>
    private Dictionary<string, string> Look(string? key, object damage)
    {
        UnpackMonth();
        var store = Stage.Store;
        switch (damage)
        {
            case var _ when key is null: break;
            case Reward: store.SetText(key, Regex.Replace(store.GetText(key), "\"reward\":\"[^\"]*\"", "\"reward\":\"x\"")); break;
            case Numbers when store.GetText(key) is { Length: > 0 } text: store.SetText(key, Regex.Replace(text, ":-?\\d+(?=[,}])", ":-1")); break;
            case Numbers: break;
            case string text: store.SetText(key, text); break;
            case int number: store.SetInt(key, number); break;
        }
        UPlayerPrefs.SetBool(PrefKeys.PrivacyPolicyShown, true);
        Restart();
        Boot.Start();
        Stage.Web.Offline = false;
        PlayUntil(static () => AppSDK.IsInitialized && Stage.Scenes.Active == SceneNames.Login && Player.GoldpigData.IsRunning && Player.CurrentActivityData.ActivityData.activitys.Count > 0);
        Player.PlayerData.LastDailySignClaimDate = LongTaken;
        VisitAll();
        // What is damaged is told once.
        Assert.True(Errors.Count <= 1 && Errors.All(fault => fault.Contains("is replaced") || fault.Contains("goes on")), string.Join("\n", Errors));
        Errors.Clear();
        return Stage.Store.Keys.Where(static one => one != "KZRMaxUnlockDate" && !Stage.Store.GetText(one).Contains("11/13/2026 09:0")).ToDictionary(static one => one, static one => Stage.Store.GetText(one, $"{Stage.Store.GetInt(one)}"));
    }

    private static void VisitAll()
    {
        GoTo(SceneNames.Map);
        PlayUntil(static () => MapWorld.main?.Present.Count > 0);
        foreach (var tab in MapTab.All)
        {
            if (!tab.IsOpen()) continue;
            Front.Find<MapSidebar>()!.ShowPanel(tab.Number);
            Play(0.6f);
            Front.Find<MapSidebar>()!.HidePanel();
            Play(0.6f);
        }
        Player.CurrentActivityData.ServerTimeSynchroed = true;
        Front.Find<MapActivityCanvas>()!.ShowPanel(ActivityEnum.Level, banClick: false);
        Play(1);
        Front.Find<MapActivityCanvas>()!.ClosePanel();
        foreach (var dialog in new[] { DialogType.ShopPiggyBankDialog, DialogType.SuperWeekRankListDialog, DialogType.Friends, DialogType.Shop })
        {
            DialogController.instance!.ShowDialog(dialog, DialogShow.REPLACE_CURRENT);
            Play(0.6f);
            DialogController.instance.CloseCurrentDialog();
            Play(0.4f);
        }
        GoTo(SceneNames.ButterflyMap);
        GoTo(SceneNames.TravelMap);
        GoTo(SceneNames.Tile);
        CUtils.Go(0);
        Play(1);
    }

    private static void GoTo(string scene)
    {
        AppFacade.Instance.GetSceneLoadManager.LoadScene(scene);
        Play(2);
        Assert.Equal(scene, Stage.Scenes.Active);
    }

    private void UnpackMonth()
    {
        Stage.Close();
        Unpack("november-2026");
        Open();
    }
}
