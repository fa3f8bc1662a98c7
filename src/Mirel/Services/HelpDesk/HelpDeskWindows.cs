/*
 * Holds the help desk's window setups and the sections that draw them. A setup carries what its
 * window needs: nothing for the answers, the letters for the list, and a sending function for a
 * new letter. InitWith of the matching section copies this into the authored parts, and both lists
 * draw their rows with HelpEntry. Only the new letter sends something back, through Send and its
 * callback.
 */
using Kernova.Support;
using UI.Setup.Error;
using UI.Setup.HelpDesk;

namespace UI.Setup.HelpDesk
{
    /// <summary>What others have asked before, with the answers.</summary>
    public sealed class HelpCenter : AbstractWindow
    {
        public override bool CreateWhileLoading => true;

    }

    /// <summary>The letters of the player.</summary>
    public sealed class RequestList(IReadOnlyList<SupportRequest> requests) : AbstractWindow
    {
        public IReadOnlyList<SupportRequest> Requests { get; } = requests;

    }

    /// <summary>A sheet of paper.</summary>
    /// <param name="send">Tells whether the letter has arrived.</param>
    public sealed class NewRequest(Action<string, Action<bool>> send) : AbstractWindow
    {
        /// <summary>
        /// Takes the text and a callback, which gets true once the letter has arrived and false if
        /// it hasn't.
        /// </summary>
        public Action<string, Action<bool>> Send { get; } = send;

        public override bool CreateWhileLoading => true;

    }
}

namespace UI
{
    /// <summary>A question with its answer, or a letter with its own.</summary>
    public sealed class HelpEntry : Component
    {
        [Authored] private Text _question = null!;
        [Authored] private Text _answer = null!;

        public void Show(string question, string answer)
        {
            // List items may have been switched off by DisableAllListItems, so each one shown is
            // switched on here.
            Owner.Active = true;
            (_question.Value, _answer.Value) = (question, answer);
        }
    }

    public sealed class SectionHelpCenter : WindowSection<HelpCenter>
    {
        [Authored] private List<HelpEntry> _entries = [];

        public override void InitWith(HelpCenter? setup)
        {
            base.InitWith(setup);
            // Keys count from 1 and the first gap ends the list: with questions 1, 2 and 4 in the
            // texts, only 1 and 2 appear.
            for (int i = 0; Localization.HasKey($"help.{i + 1}.question"); i++)
                GetListItem(_entries, i).Show(Localization.String($"help.{i + 1}.question"), Localization.String($"help.{i + 1}.answer"));
        }

        protected override void SetText() => SetHeaderText(Localization.String("help.answers.title"));
    }

    public sealed class SectionRequestList : WindowSection<RequestList>
    {
        [Authored] private List<HelpEntry> _entries = [];
        [Authored] private SceneObject _nothing = null!;

        public override void InitWith(RequestList? setup)
        {
            base.InitWith(setup);
            // A missing setup is treated like an empty list, so the note for "no letters" appears.
            var requests = setup?.Requests ?? [];
            // Rows from an earlier, longer list would otherwise stay visible below the new ones.
            DisableAllListItems(_entries);
            _nothing.Active = requests.Count == 0;
            // A null answer means that the support hasn't replied yet; the waiting text takes its
            // place.
            for (int i = 0; i < requests.Count; i++)
                GetListItem(_entries, i).Show(requests[i].Text, requests[i].Answer ?? Localization.String("help.letters.waiting"));
        }

        protected override void SetText() => SetHeaderText(Localization.String("help.letters.title"));
    }

    /// <summary>The letter stays until it has arrived.</summary>
    public sealed class SectionNewRequest : WindowSection<NewRequest>
    {
        [Authored] private TextField _letter = null!;
        [Authored] private Button _send = null!;
        [Authored] private SceneObject _thanks = null!;
        [Authored] private SceneObject _sheet = null!;

        private NewRequest? _setup;

        public override void InitWith(NewRequest? setup)
        {
            _setup = setup;
            base.InitWith(setup);
            // The sheet starts empty, so the button starts disabled as well.
            _letter.Value = "";
            UpdateButton("");
            (_sheet.Active, _thanks.Active) = (true, false);
        }

        /// <summary>Bound in the template, like <see cref="Send"/>.</summary>
        public void UpdateButton(string letter) => _send.Interactable = letter.Trim().Length > 0;

        public void Send()
        {
            // Stays off until the answer comes, so that a second press can't send the letter
            // twice.
            _send.Interactable = false;
            _setup?.Send(_letter.Value.Trim(), isSent =>
            {
                // The answer may come after the window is gone, and its parts can't be touched
                // then.
                if (IsDestroyed)
                    return;
                (_sheet.Active, _thanks.Active) = (!isSent, isSent);
                // Reads the field again, since the text may have changed in the meantime. After a
                // failure the sheet is back with its text, and the button works again for another
                // try.
                UpdateButton(_letter.Value);
                if (!isSent)
                    InterfaceController.Instance.ShowWindow(ConnectionTimeout.Create(null));
            });
        }

        protected override void SetText() => SetHeaderText(Localization.String("help.letter.title"));

        protected override void OnStart() => _letter.Select();
    }
}
