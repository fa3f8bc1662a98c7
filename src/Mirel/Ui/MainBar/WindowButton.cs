using System.Reflection;
using Kernova.UI.Setup;

namespace UI.Setup.MainUI
{
    /// <summary>
    /// A button of the main bar that opens a window. The bar makes it where its config has a place for it, and shows it once its
    /// feature is unlocked.
    /// </summary>
    public abstract class WindowButton : AbstractMainButtonElement
    {
        /// <summary>Asked once, at the start.</summary>
        public virtual bool IsNeeded => true;

        public abstract AbstractWindow CreateWindow();
    }
}

namespace Kernova.UI
{
    using global::UI.Setup.MainUI;

    public class WindowUIButton : UIMainButton<WindowButton>
    {
        private WindowButton? _setup;

        public override void InitWith(WindowButton? setup)
        {
            _setup = setup;
            base.InitWith(setup);
        }

        protected override void OnButtonClickWhenReady() => InterfaceController.Instance.ShowWindow(_setup?.CreateWindow());
    }

    public sealed class WindowButtonPanel<TButton> : UnlockableMainUIPanelController<WindowButtonPanel<TButton>, TButton>
        where TButton : WindowButton, new()
    {
        private WindowUIButton? _button;

        protected override void Init()
        {
            var setup = new TButton();
            if (setup.IsNeeded)
                _button = InterfaceController.Instance.ShowUIButton(setup, isShow: true) as WindowUIButton;
            _button.Alive()?.HideInstant();
        }

        protected override void ChangePanelState(bool needShowPanel) => _button.Alive()?.Show(needShowPanel);
    }

    public static class WindowButtonPanels
    {
        /// <summary>One for each window button that has a place on the bar.</summary>
        public static void Register(PanelsVisiblityManager panels)
        {
            foreach (string name in JConfigMainUiContainer.Instance.Containers?.SelectMany(static group => group?.Components ?? []) ?? [])
            {
                if (Type.GetType($"{typeof(WindowButton).Namespace}.{name}") is { IsAbstract: false } type && type.IsAssignableTo(typeof(WindowButton)))
                    panels.RegisterPanel(PanelOf(type));
            }
        }

        private static IMainUIPanel PanelOf(Type button) => (IMainUIPanel)typeof(WindowButtonPanel<>).MakeGenericType(button)
            .GetProperty("Instance", BindingFlags.Public | BindingFlags.Static | BindingFlags.FlattenHierarchy)!.GetValue(null)!;
    }
}
