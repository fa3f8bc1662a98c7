using Kernova.UI;
using UI.Setup.Choice;

namespace Gallery;

/// <summary>A question with buttons of its own, in place of those that a plain alert makes.</summary>
internal sealed class YesOrNo : ChoiceAlert<ConfirmExit>
{
    public override void InitWith(ConfirmExit? setup)
    {
        (YesButton, NoButton) = (Owner.Find("Yes")!.Get<TextButton>(), Owner.Find("No")!.Get<TextButton>());
        Background = Owner.Find("Background")!.Get<UIWindowBackground>();
        base.InitWith(setup);
        if (setup is null)
            return;
        Owner.Find("Message")!.Get<Text>()!.Value = setup.WindowText;
        YesButton?.InitWith(CloseWindowAnimated, setup.OkButtonTitle);
        NoButton?.InitWith(CloseWindowAnimated, setup.CancelButtonTitle);
    }
}
