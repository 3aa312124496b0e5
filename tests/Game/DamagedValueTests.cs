using System.Text.RegularExpressions;
using Newtonsoft.Json.Linq;

namespace Quillet.Tests;

/// <summary>
/// Somebody who has played in all rooms for a month opens the game on a Friday in November 2026, and one of their stored values is damaged.
/// That value is replaced; every room opens, and nothing else has changed.
/// </summary>
public sealed class DamagedValueTests : GameTest
{
    protected override StageOptions Options => base.Options with { Now = new DateTimeOffset(2026, 11, 13, 9, 0, 0, TimeSpan.Zero) };

    /// <summary>
    /// Once each of these shut its room at every start, or took the player from level 301 to 13.
    /// Only a count that no other value knows is lost.
    /// </summary>
    public static TheoryData<string, object, string> Found => new()
    {
        { "KZRunlocked_world", "x", "" },
        { "KZRunlocked_sub_world", -4, "" },
        { "KZRunlocked_level", "{}", "" },
        { "KZRcoins", "x", "" },
        { "KZRPlayerRewardGifts_Inbox_Rank", "[null]", "" },
        { "KZRcurrentShowDailyQuest", Reward, "" },
        { "KZRmapSideQuestCurrentShow", Reward, "" },
        { "KZRpb_s_iaplist", "[null]", "" },
        { "ButterflyUnlockLevel", Numbers, "" },
        { "GP_unlock_level", -1, "" },
        { "GP_unlock_level", int.MaxValue, "" },
        { "KZRmapSideQuestCurrentShow", NoReward, "" },
        { "KZRPlayerActivityConfig", Numbers, "race" },
        { "KZRPlayerActivityConfig", "{\"activitys\":null}", "race" },
        { "weekrank_rank", "[null]", "" },
    };

    private const string Reward = "its reward", NoReward = "no reward", Numbers = "its numbers", Members = "its members", Leaves = "its leaves";

    private static DataManager Player => AppFacade.Instance.GetDataManager;

    /// <summary>What the player has in each room.</summary>
    private static Dictionary<string, string> Owned
    {
        get
        {
            var (quests, hints, level) = (AppFacade.Instance.GetEventQuestManager, Player.SkillData, Player.LevelData);
            return new()
            {
                ["road"] = $"level {level.CurrentAbsUnlockLevel}, {Player.ScoreData.All_PlayerScore} points",
                ["purse"] = $"{Player.CurrencyData.CurrentBalance} coins, "
                    + $"{hints.NormalHintRemainCount} {hints.SpecificHintRemainCount} {hints.MultiHintRemainCount} hints",
                ["quests"] = string.Join(", ", quests.GetCurrentDailyQuest().Concat(quests.GetDailyQuest())
                    .Select(static quest => $"{quest.ItemKey} {quest.CurrentSubTaskFinishCount} for {quest.reward}")),
                ["gardens"] = string.Join(" ", Enumerable.Range(0, 6).Select(level.GetButterflyUnlockLevel)),
                ["postcards"] = $"{Player.GoldpigData.UnlockedLevel} {Player.GoldpigData.MapUnlockedLevel}",
                ["race"] = $"{Player.CurrentActivityData.ActivityData.activitys["Level-20261109"].SelfProgress.Progress}",
                ["jar"] = $"{Player.PiggyBankData.CurrencyBalance}",
                ["tournament"] = $"{Player.WeekendRankData.RankId.Value} {Player.WeekendRankData.Star.Value}",
            };
        }
    }

    [Theory, MemberData(nameof(Found))]
    public void ADamagedValueCostsItself(string key, object damage, string lost)
    {
        var sound = Look(null, "");
        Assert.Equal(lost == "" ? [] : [lost], Look(key, damage).Except(sound).Select(static room => room.Key));
    }

    /// <summary>Each value of the month, damaged in some ways: ./test -explicit only -class "*DamagedValueTests"</summary>
    [Theory(Explicit = true)]
    [InlineData("x")]
    [InlineData("")]
    [InlineData("[null]")]
    [InlineData("{}")]
    [InlineData(Numbers)]
    [InlineData(Members)]
    [InlineData(Leaves)]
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

    /// <summary>Starts with the month, tells what the player has, and goes through all rooms.</summary>
    private Dictionary<string, string> Look(string? key, object damage)
    {
        UnpackMonth();
        var store = Stage.Store;
        switch (damage)
        {
            case var _ when key is null: break;
            case Reward: store.SetText(key, Regex.Replace(store.GetText(key), "\"reward\":\"[^\"]*\"", "\"reward\":\"x\"")); break;
            case NoReward: store.SetText(key, Regex.Replace(store.GetText(key), "\"reward\":\"[^\"]*\"", "\"reward\":null")); break;
            case Numbers when store.GetText(key) is { Length: > 0 } text: store.SetText(key, Regex.Replace(text, ":-?\\d+(?=[,}])", ":-1")); break;
            case Members or Leaves when store.GetText(key) is ['{' or '[', ..] text: store.SetText(key, Empty(JToken.Parse(text), damage is Members)); break;
            case Numbers or Members or Leaves: break;
            case string text: store.SetText(key, text); break;
            case int number: store.SetInt(key, number); break;
        }
        UPlayerPrefs.SetBool(PrefKeys.PrivacyPolicyShown, true);
        Restart();
        Boot.Start();
        Stage.Web.Offline = false;
        PlayUntil(static () => AppSDK.IsInitialized && Stage.Scenes.Active == SceneNames.Login && Player.GoldpigData.IsRunning
            && Player.CurrentActivityData.ActivityData.activitys.Count > 0);
        Player.PlayerData.LastDailySignClaimDate = FarFuture;
        var owned = Owned;
        VisitAll();
        // What is damaged is told once.
        Assert.True(Errors.Count <= 1 && Errors.All(fault => fault.Contains("is replaced") || fault.Contains("goes on")), string.Join("\n", Errors));
        Errors.Clear();
        return owned;
    }

    /// <summary>Nothing in the place of each member, or of what lies in the deepest ones.</summary>
    private static string Empty(JToken value, bool whole)
    {
        var members = ((JContainer)value).Descendants().OfType<JProperty>()
            .Where(member => whole ? member.Parent!.Parent is null or JArray { Parent: null } : member.Value is JValue).ToList();
        foreach (var member in members) member.Value = JValue.CreateNull();
        return value.ToString(Newtonsoft.Json.Formatting.None);
    }

    private static void VisitAll()
    {
        GoTo(SceneNames.Map);
        PlayUntil(static () => MapWorld.main?.LoadedPieces.Count > 0);
        foreach (var tab in MapTab.All)
        {
            if (!tab.IsAvailable()) continue;
            SceneComponents.Find<MapSidebar>()!.ShowPanel(tab.Number);
            PlayFor(0.6f);
            SceneComponents.Find<MapSidebar>()!.HidePanel();
            PlayFor(0.6f);
        }
        Player.CurrentActivityData.ServerTimeSynchroed = true;
        SceneComponents.Find<MapActivityCanvas>()!.ShowPanel(ActivityEnum.Level, banClick: false);
        PlayFor(1);
        SceneComponents.Find<MapActivityCanvas>()!.ClosePanel();
        foreach (var dialog in new[] { DialogType.ShopPiggyBankDialog, DialogType.SuperWeekRankListDialog, DialogType.Friends, DialogType.Shop })
        {
            DialogController.instance!.ShowDialog(dialog, DialogShow.REPLACE_CURRENT);
            PlayFor(0.6f);
            DialogController.instance.CloseCurrentDialog();
            PlayFor(0.4f);
        }
        GoTo(SceneNames.ButterflyMap);
        GoTo(SceneNames.GoldPigMap);
        GoTo(SceneNames.Tile);
        CUtils.Go(0);
        PlayFor(1);
    }

    private static void GoTo(string scene)
    {
        AppFacade.Instance.GetSceneLoadManager.LoadScene(scene);
        PlayFor(2);
        Assert.Equal(scene, Stage.Scenes.Active);
    }

    private void UnpackMonth()
    {
        Stage.Close();
        Unpack("november-2026");
        OpenStage();
    }
}
