namespace Quillet.Game;

/// <summary>The board of the postcard event.</summary>
public class GoldPigGame : BaseGame
{
    /// <summary>The tip about videos is kept back until then.</summary>
    private const int LevelForATip = 3;

    /// <summary>Whether a golden pig hides in this level.</summary>
    public bool IsGoldPigLevel { get; protected set; }

    /// <summary>How many words of the level were found.</summary>
    public int stepNum { get; protected set; }

    protected override bool ShowsVideoTip => Data.GoldpigData.UnlockedLevel >= LevelForATip;

    public virtual void ShowUserGuide(UserGuid.GuideType type) => _userguid.InitUserGuide(type);

    /// <summary>In the first two levels the player is shown a word more.</summary>
    protected override void GoOnTeaching()
    {
        base.GoOnTeaching();
        stepNum++;
        var seen = Data.GoldpigData;
        if (seen.UnlockedLevel > 1) return;
        if (stepNum <= 1) ShowUserGuide(UserGuid.GuideType.FirstWord);
        else
        {
            _pan.SetFixedAnswer("");
            (seen.UnlockedLevel == 1 ? seen.Level2_G : seen.DidfirstWordGuide).Value = true;
        }
    }
}
