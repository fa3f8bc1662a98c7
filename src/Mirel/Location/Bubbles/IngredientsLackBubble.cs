namespace UI.Setup.Bubbles
{
    /// <summary>What is missing for a recipe.</summary>
    public sealed class IngredientsLackBubble : Bubble
    {
        public required JConfigRecipe Recipe { get; init; }

        public static IngredientsLackBubble Create(Vector3 position, JConfigRecipe recipe) => new() { Position = position, Recipe = recipe };
    }
}

namespace Mirel.Location
{
    /// <summary>The avatar thinks of what a recipe takes: what is there has a tick, what is missing is grey.</summary>
    public sealed class IngredientsLackBubble : AbstractBubble<UI.Setup.Bubbles.IngredientsLackBubble>
    {
        private const float SCALE_TIME = 0.25f;

        /// <summary>The tap that has opened it must not close it.</summary>
        private const int HoldFrames = 5;

        [Authored] private Text _ingredientsCounter;
        [Authored] private List<IngredientsLackBubbleItem> _ingredients = [];

        private long _holdTillFrame;
        private bool _isLeaving;

        public override void InitWith(UI.Setup.Bubbles.IngredientsLackBubble? setup)
        {
            base.InitWith(setup);
            if (setup is null)
                return;
            Owner.LocalScale = Vector3.Zero;
            SetupRecipe(setup.Recipe);
            HoldForRecipe(setup.Recipe);
            UITipBubblesController.Instance.SetVisibility(false);
            UITipBubblesController.Instance.Thought = this;
        }

        /// <summary>Another recipe changes nothing.</summary>
        public void HoldForRecipe(JConfigRecipe recipe)
        {
            if (recipe.Self == Setup?.Recipe.Self)
                _holdTillFrame = Time.Frame + HoldFrames;
        }

        /// <returns>False when it stays.</returns>
        public bool TryRemoveAnimated()
        {
            if (_isLeaving || IsDestroyed || Time.Frame < _holdTillFrame)
                return false;
            _isLeaving = true;
            ScaleDown(SCALE_TIME, Ease.InQuint);
            Loom.DelayCall(Destroy, SCALE_TIME);
            return true;
        }

        public override void Destroy()
        {
            if (!IsDestroyed)
                UITipBubblesController.Instance.SetVisibility(PanelsVisiblityManager.Instance.IsActive);
            base.Destroy();
        }

        protected override void OnEnabled()
        {
            if (!_isLeaving)
                ScaleUp(SCALE_TIME, Ease.InQuint);
        }

        private void SetupRecipe(JConfigRecipe recipe)
        {
            var listed = recipe.Components.FindAll(static needed => !needed.M3Level.IsFilled());
            int ready = 0;
            for (int i = 0; i < _ingredients.Count; i++)
            {
                _ingredients[i].Owner.Active = i < listed.Count;
                if (i >= listed.Count)
                    continue;
                bool isEnough = SaveFacade.Inventory.CountItem(listed[i].Item) >= listed[i].Value;
                _ingredients[i].Setup(listed[i].Item, isEnough);
                ready += isEnough ? 1 : 0;
            }
            _ingredientsCounter.Value = $"{ready}/{listed.Count} {Localization.String("cauldron.craft_list")}";
        }
    }

    /// <summary>One ingredient.</summary>
    public sealed class IngredientsLackBubbleItem : Component
    {
        [Authored] private Image _icon;
        [Authored] private SceneObject _check;

        public void Setup(string? itemPath, bool isExists)
        {
            ImageLoader.Instance.SetSpriteToImageIfPresent(_icon, TokenLibObject.GetFromConfig(itemPath ?? ""));
            _check.Active = isExists;
            _icon.Material = isExists ? null : ShadersCollection.GrayscaleMaterial;
        }
    }
}
