using Quillet.Service;

namespace Quillet.Game;

/// <summary>Which segment the player belongs to, and how it follows what they do.</summary>
public sealed partial class BusinessData
{
    private const string FreeTag = "user_free", CampaignTag = Const.DefaultTag, HighTag = "highiap", SuperTag = "superhighiap", LowTag = "lowcampaign";

    private string tag = CUtils.GetStringPlayerPrefs(PrefKeys.Player_PlayerTag, Segments.DefaultTag);
    private bool toldOfMissing;

    /// <summary>The name of the player's segment. It is found anew when a run first asks for it.</summary>
    public string PlayerTag
    {
        get
        {
            if (useFakeTag) return fakeTag;
            if (Data.ProcessData is { PlayerHasTag: false } process)
            {
                process.PlayerHasTag = true;
                TaggingPlayer();
            }
            return tag;
        }
        set
        {
            CPlayerPrefs.SetString(PrefKeys.Player_PlayerTag, tag = value);
            CPlayerPrefs.Save();
        }
    }

    /// <summary>For testers: the player seems to belong to <see cref="fakeTag"/>.</summary>
    public bool useFakeTag
    {
        get;
        set
        {
            UPlayerPrefs.SetBool(PrefKeys.useFakeTag, field = value);
            EventDispatcher.TriggerEvent(GlobalEvents.PlayTagChange);
        }
    } = UPlayerPrefs.GetBool(PrefKeys.useFakeTag, false);
    public string fakeTag
    {
        get;
        set
        {
            UPlayerPrefs.SetString(PrefKeys.fakeTag, field = value);
            EventDispatcher.TriggerEvent(GlobalEvents.PlayTagChange);
        }
    } = UPlayerPrefs.GetString(PrefKeys.fakeTag, Segments.DefaultTag);

    /// <summary>The segment that the campaign gave, through which the player came.</summary>
    public string FirstTag { get; set => CPlayerPrefs.SetString(PrefKeys.PlayerFirstTag, field = value); } =
        CUtils.GetStringPlayerPrefs(PrefKeys.PlayerFirstTag, Segments.DefaultTag);

    private static IronSourceData? Server => Data.SourceData;

    /// <summary>Finds the player's segment: by what was paid, or else by where they came from and how long they play.</summary>
    public void TaggingPlayer()
    {
        if (ConfigData.GetCurrentUserConfig() is null)
        {
            Data.ProcessData.PlayerHasTag = false;
            return;
        }
        if (Server is not { } server) return;
        var (old, isFirst) = (tag, !CPlayerPrefs.HasKey(PrefKeys.Player_PlayerTag));
        var spent = PlayerCostMoney;
        if (spent != 0) Tagging_PayUser(server, spent);
        else Tagging_NotPayUser(server);
        TagForTest();
        if (tag != old) OnTagChanged(old, isFirst);
    }

    /// <summary>What a tester has chosen holds over all rules.</summary>
    private void TagForTest()
    {
        if (ConsoleManager._instacne is { UseTestURL: true } && ConsoleDialog.targetTag != "") PlayerTag = ConsoleDialog.targetTag;
    }

    private void OnTagChanged(string old, bool isFirst)
    {
        KeelLog.Log.Info($"{old}标签发生变化{tag}");
        // Some activities are for certain segments only.
        if (Data.ProcessData.ActivityData is { } offered) Data.CurrentActivityData.ChangeActivityData(offered);
        ReportDataManager.NewFeatureUser();
        // What a tester tries isn't told.
        if (ConsoleDialog.targetTag == "")
        {
            ReportDataManager.PlayerTagChange(old, tag);
            if (isFirst) ReportDataManager.AnlyTag($"first{old}_{tag}");
        }
        EventDispatcher.TriggerEvent(GlobalEvents.PlayTagChange);
        BQAnalyReport.PlayerTagChange();
    }

    /// <summary>Ranges can overlap: the last that holds the sum wins.</summary>
    private void Tagging_PayUser(IronSourceData server, float costNum)
    {
        foreach (var (name, range) in Entries(server.BusinessTags))
        {
            if (range.Split(',') is not [var min, var max, ..]) continue;
            if (costNum >= (XUtils.ParseFloatOrNull(min) ?? 0) && costNum < (XUtils.ParseFloatOrNull(max) ?? 0)) SetPlayerTag(name);
        }
    }

    private void Tagging_NotPayUser(IronSourceData server)
    {
        var online = Data.ProcessData.GetMainConfig;
        if (online)
        {
            Direct(server.AppsflyerGroupIdsInHighIap, HighTag, "pos1");
            Direct(server.AppsflyerGroupIdsInSuperHighIap, SuperTag, "pos2");
            Direct(server.AppsflyerGroupIdsInLowCampaign, LowTag, "pos3");
        }
        if (!Data.AdData.IsHasConversionData)
        {
            KeelLog.Log.Info("本地还没有获取appsflyer标签");
            SetPlayerTag(CampaignTag);
            if (!toldOfMissing) ReportDataManager.AnlyTag("pos4");
            toldOfMissing = true;
            return;
        }
        var next = CheckAppsflyerInfoTag(Data.AdData.ChannelConversion.ToLowerInvariant());
        if (next == FreeTag)
        {
            SetPlayerTag(next);
            ReportDataManager.AnlyTag("pos5");
            return;
        }
        if (tag == FreeTag)
        {
            ReportDataManager.AnlyTag("pos6");
            return;
        }
        if (online)
        {
            if (tag switch { LowTag => server.LowcampaignToFreeCondition, CampaignTag => server.CampaignToFreeCondition, _ => "" } is var free && Holds(free))
            {
                next = FreeTag;
                ReportDataManager.AnlyTag("pos7");
            }
            if (tag switch { HighTag => server.HighiapToCampaign, SuperTag => server.SuperhighiapToCampaign, _ => "" } is var campaign && Holds(campaign))
            {
                next = CampaignTag;
                ReportDataManager.AnlyTag("pos8");
            }
        }
        SetPlayerTag(next);
    }

    /// <summary>A list can name the player's campaign.</summary>
    private void Direct(string channels, string segment, string position)
    {
        if (Data.AdData is not { ChannelGroupId: not "" and var id, ChannelConversion: not "" and var name }) return;
        if (!channels.Split(',', StringSplitOptions.RemoveEmptyEntries).Any(channel => channel == id || channel == name)) return;
        KeelLog.Log.Info("用户分组：直接在配置中" + segment);
        SetPlayerTag(segment);
        ReportDataManager.AnlyTag(position);
    }

    /// <summary>The segment that the campaign's name speaks of. It is asked once only.</summary>
    private string CheckAppsflyerInfoTag(string channel)
    {
        if (UPlayerPrefs.GetBool(PrefKeys.PlayerTaggingTagByAppsflyer, false)) return tag;
        UPlayerPrefs.SetBool(PrefKeys.PlayerTaggingTagByAppsflyer, true);
        // The longer names first: they hold the shorter ones.
        var segments = new[] { (SuperTag, "tag1"), (HighTag, "tag2"), (LowTag, "tag3") };
        if (segments.FirstOrDefault(known => channel.Contains(known.Item1)) is ({ } named, var position))
        {
            ReportDataManager.AnlyTag(position);
            return named;
        }
        return tag == FreeTag || (channel.Contains(FreeTag) && !channel.Contains(CampaignTag)) ? tag : CampaignTag;
    }

    /// <summary>Whether one of the conditions is met: "level:70;installDays:3;openShopTimes:20;".</summary>
    private static bool Holds(string conditions)
    {
        foreach (var (name, least) in Entries(conditions))
        {
            double? reached = name switch
            {
                "level" => Data.LevelData.CurrentAbsUnlockLevel,
                "installDays" => (Stage.Clock.Now - Data.PlayerData.InstallAppTime).TotalDays,
                "openShopTimes" => Data.PlayerData.OpenShopTimes,
                _ => null,
            };
            if (reached is null || reached < (int.TryParse(least, out var number) ? number : 0)) continue;
            KeelLog.Log.Info("用户关卡满足userfree标签");
            return true;
        }
        return false;
    }

    /// <summary>Who has turned out to play without paying isn't taken for a new player again.</summary>
    private void SetPlayerTag(string next)
    {
        if (next == tag) return;
        if (next == CampaignTag && tag is FreeTag or LowTag) ReportDataManager.PlayerTagChange_wrong(tag, next);
        else PlayerTag = next;
    }

    private static IEnumerable<(string Name, string Value)> Entries(string text) =>
        text.Split(';').Select(static entry => entry.Split(':')).Where(static entry => entry.Length > 1).Select(static entry => (entry[0], entry[1]));
}
