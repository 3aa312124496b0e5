using static Quillet.Engine.Anchor;

namespace Quillet.Game.SideGames;

/// <summary>Shows the player's hearts, and the time until the next one. If hearts are missing, the player can tap this to buy one.</summary>
public class UITileHeart : Button
{
    private readonly Caption heartCount = new("", 31, Theme.Coral) { Size = (50, 44), MinTextSize = 16, Y = 2 };

    public UITileHeart()
    {
        Name = "Hearts";
        Picture = "ui/bar";
        Size = (224, 60);
        Add(new Panel { Picture = "ui/icon-heart", Size = (64, 64), Anchor = Left, X = 32, Children = [heartCount] });
        Add(TimeLabel);
        Add(PlusBadge);
        AddComponent(new HeartListener(Refresh));
    }

    protected UICountDown TimeLabel { get; } = new() { TextSize = 28, Size = (106, 44), MinTextSize = 16, X = 8 };
    protected Panel PlusBadge { get; } = new("Add")
    {
        Picture = "ui/badge-green", Size = (46, 44), Anchor = Right, X = -24,
        Children = [new Panel { Picture = "ui/plus", Size = (26, 26), Y = 1 }],
    };

    private static HeartManager Hearts => HeartManager.Instance;
    private static AdditionalGameManager Hub => AppFacade.Instance.AdditionalGameManager;

    protected override void OnClick()
    {
        if (Hearts.HeartIsMax)
        {
            Toast.Instance?.ShowMessage("Your hearts are full.");
            return;
        }
        var isEndPageShown = !Hub.CanUseHearts && Hub.TryShowEndPage(Hub.CurLevel);
        if (!isEndPageShown) PageManager.Instance?.OpenUI("UITileStamina");
    }

    protected virtual void Refresh()
    {
        heartCount.SetNumber(Hearts.Count);
        PlusBadge.Active = !Hearts.HeartIsMax;
        if (Hearts.HeartIsMax) TimeLabel.CodeSetEndTimeText("Full");
        // At the end of the countdown, the player gets a heart. Refresh then updates the number of hearts, too.
        else TimeLabel.Show(Hearts.GetRewardTime, Refresh, "Full");
    }

    /// <summary>Calls a function whenever the number of hearts may have changed.</summary>
    private sealed class HeartListener(Action refresh) : Component
    {
        protected override void OnEnable()
        {
            Hearts.ConsumeHeartAction += refresh;
            Hearts.RecoverHeartAction += OnRecover;
            refresh();
        }

        protected override void OnDisable()
        {
            Hearts.ConsumeHeartAction -= refresh;
            Hearts.RecoverHeartAction -= OnRecover;
        }

        protected override void OnFocus(bool focused)
        {
            // The time may have changed while the window was in the background, for example if the player has set the computer's clock.
            if (focused) refresh();
        }

        private void OnRecover(int count) => refresh();
    }
}

/// <summary>A narrow display of the player's hearts, without a plus sign.</summary>
public sealed class UITileHeartGame : UITileHeart
{
    public UITileHeartGame()
    {
        Width = 184;
        TimeLabel.X = 26;
    }

    protected override void Refresh()
    {
        base.Refresh();
        PlusBadge.Active = false;
    }
}
