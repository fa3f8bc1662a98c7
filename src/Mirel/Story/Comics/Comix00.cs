namespace UI.Setup.Message
{
    /// <summary>A page with a few words, and a button to go on.</summary>
    public sealed class Comix00(string text, Action? onAccept) : AbstractTextMessage(onAccept)
    {
        public override string WindowText { get; } = text;

        /// <param name="text">In the player's language.</param>
        public static Comix00 Create(string text, Action? onAccept) => new(text, onAccept);
    }
}

namespace Mirel.Story
{
    public sealed class Comix00Message : BaseAlert<UI.Setup.Message.Comix00>
    {
        [Authored] private Text? _comixText;
        [Authored] private Button? _okButton;

        private Action? _onAccept;

        public override void InitWith(UI.Setup.Message.Comix00? setup)
        {
            base.InitWith(setup);
            _onAccept = setup?.OnAccept;
            _comixText.Alive()?.Value = setup?.WindowText ?? "";
            _okButton.Alive()?.Click.Add(OnCloseButtonPressed);
        }

        /// <summary>Whoever closes it, the story goes on.</summary>
        public override void Close()
        {
            base.Close();
            Once.Tell(ref _onAccept);
        }

        protected override void CleanUpListeners() => _okButton.Alive()?.Click.Clear();
    }
}
