namespace Quillet.Game;

/// <summary>A button that closes the tutorial in a level. The back key closes it too.</summary>
public sealed class GotItButton : MyButton
{
    private static KeyEventManager? Keys => AppFacade.Instance.GetKeyEventManager;

    public override void OnButtonClick()
    {
        Sound.Instance?.PlayButton(Sound.Button.Default);
        LevelMaster.Instance.userGuide?.InitUserGuide(UserGuid.GuideType.None);
    }

    protected override void OnEnable() => Keys?.AddBackPressListener(KeyEventManager.Priority.High, OnBack);
    protected override void OnDisable() => Keys?.RemoveBackPressListener(KeyEventManager.Priority.High, OnBack);

    private bool OnBack()
    {
        // The button is still visible for a moment after the tutorial has closed. It must not handle the back key any more.
        var isTutorialOpen = LevelMaster.Instance.userGuide is { GuideTypeStatus: not UserGuid.GuideType.None };
        if (!isTutorialOpen || StaticUI.Instance.IsSettingShowing()) return false;
        OnButtonClick();
        return true;
    }
}
