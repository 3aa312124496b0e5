using System.Text.RegularExpressions;
using Newtonsoft.Json;
using Newtonsoft.Json.Linq;

namespace Quillet.Tests;

/// <summary>
/// A player who has used all features for a month opens the game on a Friday in November 2026, and one of the stored values is damaged.
/// The game replaces that value, all features open, and the player keeps everything else.
/// </summary>
public sealed class DamagedValueTests : GameTest
{
    protected override StageOptions Options => base.Options with { Now = new DateTimeOffset(2026, 11, 13, 9, 0, 0, TimeSpan.Zero) };

    /// <summary>
    /// Key, damage, and the feature whose progress is lost; empty if it can be restored from other values. Each of these once disabled its feature
    /// at every start, or put the player back from level 301 to 13.
    /// </summary>
    public static TheoryData<string, object, string> KnownDamages => new()
    {
        { "KZRunlocked_world", "x", "" },
        { "KZRunlocked_sub_world", -4, "" },
        { "KZRunlocked_level", "{}", "" },
        { "KZRcoins", "x", "" },
        { "KZRPlayerRewardGifts_Inbox_Rank", "[null]", "" },
        { "KZRcurrentShowDailyQuest", InvalidReward, "" },
        { "KZRmapSideQuestCurrentShow", InvalidReward, "" },
        { "KZRpb_s_iaplist", "[null]", "" },
        { "ButterflyUnlockLevel", NegativeNumbers, "" },
        { "GP_unlock_level", -1, "" },
        { "GP_unlock_level", int.MaxValue, "" },
        { "KZRmapSideQuestCurrentShow", NoReward, "" },
        { "KZRPlayerActivityConfig", NegativeNumbers, "race" },
        { "KZRPlayerActivityConfig", "{\"activitys\":null}", "race" },
        { "weekrank_rank", "[null]", "" },
    };

    /// <summary>Damages to a part of a JSON value. All other damages replace the whole value.</summary>
    private const string InvalidReward = "invalid reward", NoReward = "no reward", NegativeNumbers = "negative numbers",
        NullMembers = "null members", NullLeaves = "null leaves";

    /// <summary>What the player has, by feature.</summary>
    private static Dictionary<string, string> Owned
    {
        get
        {
            var quests = AppFacade.Instance.GetEventQuestManager;
            var hints = Player.SkillData;
            var level = Player.LevelData;
            return new()
            {
                ["levels"] = $"level {level.CurrentAbsUnlockLevel}, {Player.ScoreData.All_PlayerScore} points",
                ["coins and hints"] = $"{Player.CurrencyData.CurrentBalance} coins, "
                    + $"{hints.NormalHintRemainCount} {hints.SpecificHintRemainCount} {hints.MultiHintRemainCount} hints",
                ["quests"] = string.Join(", ", quests.GetCurrentDailyQuest().Concat(quests.GetDailyQuest())
                    .Select(static quest => $"{quest.ItemKey} {quest.CurrentSubTaskFinishCount} for {quest.RewardText}")),
                ["gardens"] = string.Join(" ", Enumerable.Range(0, 6).Select(level.GetButterflyUnlockLevel)),
                ["postcards"] = $"{Player.GoldpigData.UnlockedLevel} {Player.GoldpigData.MapUnlockedLevel}",
                ["race"] = $"{Player.CurrentActivityData.ActivityData.Activities["Level-20261109"].SelfProgress.Progress}",
                ["jar"] = $"{Player.PiggyBankData.CurrencyBalance}",
                ["tournament"] = $"{Player.WeekendRankData.RankId.Value} {Player.WeekendRankData.Star.Value}",
            };
        }
    }

    [Theory, MemberData(nameof(KnownDamages))]
    public void DamagedValueIsReplacedAndEverythingElseKept(string key, object damage, string lost)
    {
        var undamaged = StartWithDamage(null, "");
        Assert.Equal(lost == "" ? [] : [lost], StartWithDamage(key, damage).Except(undamaged).Select(static feature => feature.Key));
    }

    /// <summary>Damages each stored value in turn: ./test -explicit only -class "*DamagedValueTests"</summary>
    [Theory(Explicit = true)]
    [InlineData("x")]
    [InlineData("")]
    [InlineData("[null]")]
    [InlineData("{}")]
    [InlineData(NegativeNumbers)]
    [InlineData(NullMembers)]
    [InlineData(NullLeaves)]
    [InlineData(-1)]
    [InlineData(int.MaxValue)]
    public void AllFeaturesOpenWhicheverValueIsDamaged(object damage)
    {
        RestorePlayer();
        var failures = new List<string>();
        foreach (var key in Stage.Store.Keys.Order().ToArray())
        {
            try { StartWithDamage(key, damage); }
            catch (Exception error) { failures.Add($"{key}: {error.Message}"); }
            Errors.Clear();
        }
        Assert.True(failures.Count == 0, string.Join("\n", failures));
    }

    /// <summary>Damages a value of the player's data, starts the game, and opens all features.</summary>
    /// <param name="key">Key of the value; null for undamaged data.</param>
    /// <returns>What the player has, by feature.</returns>
    private Dictionary<string, string> StartWithDamage(string? key, object damage)
    {
        RestorePlayer();
        if (key is not null) DamageValue(key, damage);
        UPlayerPrefs.SetBool(PrefKeys.PrivacyPolicyShown, true);
        Restart();
        Boot.Start();
        Stage.Web.IsOffline = false;
        PlayUntil(static () => AppSDK.IsInitialized && Stage.Scenes.Active == SceneNames.Login && Player.GoldpigData.IsRunning
            && Player.CurrentActivityData.ActivityData.Activities.Count > 0);
        Player.PlayerData.LastDailySignClaimDate = FarFuture;
        var owned = Owned;
        OpenAllFeatures();
        // The damage is logged once at most.
        Assert.True(Errors.Count <= 1 && Errors.All(fault => fault.Contains("is replaced") || fault.Contains("goes on")), string.Join("\n", Errors));
        Errors.Clear();
        return owned;
    }

    private static void DamageValue(string key, object damage)
    {
        var store = Stage.Store;
        var text = store.GetText(key);
        switch (damage)
        {
            case InvalidReward:
                store.SetText(key, Regex.Replace(text, "\"reward\":\"[^\"]*\"", "\"reward\":\"x\""));
                break;
            case NoReward:
                store.SetText(key, Regex.Replace(text, "\"reward\":\"[^\"]*\"", "\"reward\":null"));
                break;
            case NegativeNumbers:
                if (text != "") store.SetText(key, Regex.Replace(text, ":-?\\d+(?=[,}])", ":-1"));
                break;
            case NullMembers or NullLeaves:
                var isJson = text is ['{' or '[', ..];
                if (isJson) store.SetText(key, SetToNull(JToken.Parse(text), isOutermost: damage is NullMembers));
                break;
            case string newText:
                store.SetText(key, newText);
                break;
            case int number:
                store.SetInt(key, number);
                break;
        }
    }

    /// <summary>Sets the members of the outermost objects to null, or the innermost values.</summary>
    private static string SetToNull(JToken value, bool isOutermost)
    {
        var members = ((JContainer)value).Descendants().OfType<JProperty>()
            .Where(member => isOutermost ? member.Parent!.Parent is null or JArray { Parent: null } : member.Value is JValue).ToList();
        foreach (var member in members) member.Value = JValue.CreateNull();
        return value.ToString(Formatting.None);
    }

    private static void OpenAllFeatures()
    {
        GoTo(SceneNames.Map);
        PlayUntil(static () => MapWorld.Main?.LoadedPieces.Count > 0);
        foreach (var tab in MapTab.All)
        {
            if (!tab.IsAvailable()) continue;
            SceneComponents.Find<MapSidebar>()!.ShowPanel(tab.Number);
            PlayFor(0.6f);
            SceneComponents.Find<MapSidebar>()!.HidePanel();
            PlayFor(0.6f);
        }
        Player.CurrentActivityData.ServerTimeSynchroed = true;
        SceneComponents.Find<MapActivityCanvas>()!.ShowPanel(ActivityEnum.Level, isAutomatic: false);
        PlayFor(1);
        SceneComponents.Find<MapActivityCanvas>()!.ClosePanel();
        foreach (var dialog in new[] { DialogType.ShopPiggyBankDialog, DialogType.SuperWeekRankListDialog, DialogType.Friends, DialogType.Shop })
        {
            Dialogs.ShowDialog(dialog, DialogShow.REPLACE_CURRENT);
            PlayFor(0.6f);
            Dialogs.CloseCurrentDialog();
            PlayFor(0.4f);
        }
        GoTo(SceneNames.ButterflyMap);
        GoTo(SceneNames.GoldPigMap);
        GoTo(SceneNames.Tile);
        OpenNewestLevel();
        PlayFor(1);
    }

    private static void GoTo(string scene)
    {
        LoadScene(scene);
        PlayFor(2);
        Assert.Equal(scene, Stage.Scenes.Active);
    }

    private void RestorePlayer()
    {
        Stage.Close();
        RestoreEarlierPlayer("november-2026");
        OpenStage();
    }
}
