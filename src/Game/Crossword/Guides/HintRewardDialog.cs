namespace Quillet.Game;

/// <summary>Hands out the hint that a video was watched for.</summary>
public sealed class HintRewardDialog : Dialog
{
    protected override Node View() => new Card("For you!", Theme.Gold)
    {
        Close = ClickClose,
        Children = [
            new Rewards(new Reward("ui/icon-hint", "1 hint", Theme.Gold)),
            new Button(Theme.Green, "Thanks!") { Click = ClickClose },
        ],
    };

    protected override void OnStart() => AppFacade.Instance.GetDataManager.SkillData.AddNormalHintCount(1);
}
