using Kernova.UI;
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

    public sealed class WindowButtonPanel(WindowButton setup) : IMainUIPanel, IFeatureActivator
    {
        private WindowUIButton? _button;
        private bool _isUnlocked;
        private bool _isActiveInInterface;

        public string Id => setup.KeyName();

        /// <summary>One for each window button that has a place on the bar.</summary>
        public static void RegisterAll(PanelsVisiblityManager panels)
        {
            foreach (string name in JConfigMainUiContainer.Instance.Containers?.SelectMany(static group => group?.Components ?? []) ?? [])
            {
                if (Type.GetType($"{typeof(WindowButton).Namespace}.{name}") is { IsAbstract: false } type && type.IsAssignableTo(typeof(WindowButton)))
                    panels.RegisterPanel(new WindowButtonPanel((WindowButton)Activator.CreateInstance(type)!));
            }
        }

        public void InitPanel()
        {
            if (!setup.IsNeeded)
                return;
            _button = InterfaceController.Instance.ShowUIButton(setup, isShow: true) as WindowUIButton;
            _button.Alive()?.HideInstant();
            UIFeatureManager.Instance.AddFeatureActivator(Id, this);
        }

        public void SetActiveInInterface(bool isNeedShow, UIPanelState state)
        {
            _isActiveInInterface = isNeedShow;
            Refresh();
        }

        public void OnUnlocked(bool withAnimation)
        {
            _isUnlocked = true;
            Refresh();
        }

        public void OnLocked()
        {
            _isUnlocked = false;
            Refresh();
        }

        private void Refresh() => _button.Alive()?.Show(_isUnlocked && _isActiveInInterface);
    }
}
