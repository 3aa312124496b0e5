using static Quillet.Engine.Anchor;

namespace Quillet.Game.SideGames;

/// <summary>How many hearts the player has, and when the next one comes. While some are missing a touch sells one.</summary>
public class UITileHeart : Button
{
    private readonly Caption heartCount = new("", 31, Theme.Coral) { Size = (50, 44), MinTextSize = 16, Y = 2 };
    private readonly Panel addImage = new("Add")
    {
        Picture = "ui/badge-green", Size = (46, 44), Anchor = Right, X = -24,
        Children = [new Panel { Picture = "ui/plus", Size = (26, 26), Y = 1 }],
    };

    public UITileHeart()
    {
        (Name, Picture, Size) = ("Hearts", "ui/bar", (224, 60));
        Add(new Panel { Picture = "ui/icon-heart", Size = (64, 64), Anchor = Left, X = 32, Children = [heartCount] });
        Add(countDown);
        Add(addImage);
        AddComponent(new Listener(Refresh));
    }

    protected UICountDown countDown { get; } = new() { TextSize = 28, Size = (106, 44), MinTextSize = 16, X = 8 };

    private static HeartManager Hearts => HeartManager.Instance;
    private static AdditionalGameManager Hub => AppFacade.Instance.AdditionalGameManager;

    protected override void OnClick()
    {
        if (Hearts.HeartIsMax) Toast.instance?.ShowMessage("Your hearts are full.");
        else if (Hub.CanUseHearts || !Hub.TryShowEndPage(Hub.CurLevel)) PageManager.Instance?.OpenUI("UITileStamina");
    }

    protected virtual void Refresh()
    {
        heartCount.SetNumber(Hearts.Count);
        addImage.Active = !Hearts.HeartIsMax;
        if (Hearts.HeartIsMax) countDown.CodeSetEndTimeText("Full");
        // The next heart comes of itself.
        else countDown.Show(Hearts.GetRewardTime, Refresh, "Full");
    }

    private sealed class Listener(Action refresh) : Component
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

        /// <summary>The clock may have been put right meanwhile.</summary>
        protected override void OnFocus(bool focused)
        {
            if (focused) refresh();
        }

        private void OnRecover(int count) => refresh();
    }
}

/// <summary>The same beside a level, where there is less room.</summary>
public sealed class UITileHeartGame : UITileHeart
{
    public UITileHeartGame() => (Width, countDown.X) = (184, 26);

    protected override void Refresh()
    {
        base.Refresh();
        FindDeep("Add", hidden: true)!.Active = false;
    }
}
