namespace Quillet.Game;

/// <summary>The board of the postcard event.</summary>
public class GoldPigGame : BaseGame
{
    /// <summary>Whether a golden pig hides in this level.</summary>
    public bool IsGoldPigLevel { get; protected set; }

    /// <summary>How many words of the level were found.</summary>
    public int stepNum { get; protected set; }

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

    /// <summary>Told when a lesson ends.</summary>
    public virtual void CloseUserGuide() { }
}
