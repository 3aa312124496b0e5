namespace Quillet.Game;

/// <summary>The server's main configuration as it is sent, and as it ships.</summary>
public sealed class IronSourceConfig
{
    public IronSourceData? data;
}

/// <summary>The server's main configuration.</summary>
public sealed class IronSourceData
{
    /// <summary>The share of new players whose reports go into detail.</summary>
    public float ReportProbability = 0.3f;
    /// <summary>Which kinds of quests there are.</summary>
    public bool EventShow = true, QuestShow = true, DailyQuestShow = true;
    /// <summary>The event quests by id: a queue for each slot.</summary>
    public string ItemQueue = "123,125,124|124,123,125|125,124,123";
    /// <summary>"true" where the settings lead to the help, "false" where to a mail.</summary>
    public string IsShowFaq = "true";
    /// <summary>How often the title offers to log in.</summary>
    public string FacebookPanelPopTimes = "";
}
