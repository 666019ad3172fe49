/*
 * Handles answers about pets: their depots, skills, growth, photos and collection. Most go to Say,
 * with texts where the action has its own words for failure or success. Answers that carry an
 * error code go to Explain, which gets the text for each code. Depot contents are broadcast for
 * listeners, and an offered aura is matched with a pet of the shown role before OfferAura gets it.
 * The methods keep no state of their own.
 */
namespace Client;

public static partial class ClientReceiveProtocolMsg
{
    /// <summary>
    /// Listeners hear of the depot only on success, so a failed request leaves them with whatever
    /// they had. The role's id goes along to tell whose depot it is.
    /// </summary>
    [Handles]
    public static void OnGetNewPetDepotInfoResponse(NewPet_GetNewPetDepotInfo.response depot, long rid)
    {
        if (depot.isOK)
            EventManager.GetNewPetDepotInfo.BroadcastMessage(rid, depot);
    }

    [Handles]
    public static void OnPetUpStarResponse(Pet_petUpStar.response answer, long rid) =>
        Say(answer, rid, TextId.StarUpFailed, done: TextId.StarRisen);

    /// <summary>
    /// This message and the next belong to different protocol groups, Pet and NewPet, but share one
    /// failure text. Both are handled, so a change to the wording of one should cover the other;
    /// taking a pet out is paired in the same way.
    /// </summary>
    [Handles]
    public static void OnNewPetDepotSaveResponse(Pet_NewPetDepotSave.response answer, long rid) => Say(answer, rid, TextId.MovingPetFailed);

    [Handles]
    public static void OnSavePetToNewDepotResponse(NewPet_SavePetToNewDepot.response answer, long rid) =>
        Say(answer, rid, TextId.MovingPetFailed);

    [Handles]
    public static void OnNewPetDepotGetResponse(Pet_NewPetDepotGet.response answer, long rid) => Say(answer, rid, TextId.TakingPetFailed);

    [Handles]
    public static void OnGetPetFromNewDepotResponse(NewPet_GetPetFromNewDepot.response answer, long rid) =>
        Say(answer, rid, TextId.TakingPetFailed);

    [Handles]
    public static void OnGetPetInfoResponse(NewRole_GetRolePet.response answer, long rid) => Say(answer, rid, TextId.TryAgainLater);

    [Handles]
    public static void OnNewPetReHeatingResponse(Pet_newPetReHeating.response answer, long rid)
    {
        // Names for the two actions that have a success text of their own.
        const int keep = 2, perfect = 3;
        // The success text depends on which action was answered: 2 gives ResultKept, 3 gives
        // GrowthMadePerfect, and any other, such as 1, gives None. The failure text is the same
        // for all of them.
        Say(answer, rid, TextId.ReheatFailed,
            done: answer.action switch { keep => TextId.ResultKept, perfect => TextId.GrowthMadePerfect, _ => TextId.None });
    }

    /// <summary>
    /// Here the error code alone decides, and isOK is not read. Code 2 is too little money for
    /// loyalty, code 3 reuses the text for the pet depot.
    /// </summary>
    [Handles]
    public static void OnNewPetAllegianceResponse(Pet_NewPetAllegiance.response answer, long rid) => Explain(answer.ErrorTip, rid,
        (1, TextId.LoyaltyIsHighest), (2, TextId.TooPoorForLoyalty), (3, TextId.TooPoorForPetDepot));

    /// <summary>
    /// Codes are local to each answer: 1 means full skills here, but too little money in the depot
    /// answer below.
    /// </summary>
    [Handles]
    public static void OnNewPetStudySkillResponse(Pet_NewPetStudySkill.response answer, long rid) =>
        Explain(answer.ErrorTip, rid, (1, TextId.PetSkillsAreFull), (2, TextId.SkillNotLearnable));

    [Handles]
    public static void OnNewPetDepotUnlockResponse(Pet_NewPetDepotUnlock.response answer, long rid) =>
        Explain(answer.ErrorTip, rid, (1, TextId.TooPoorForPetDepot), (2, TextId.PetDepotHasAllPages));

    /// <summary>
    /// Both texts are given, so the player can be told of either outcome.
    /// </summary>
    [Handles]
    public static void OnFastTransPetResponse(Other_FastTransPet.response answer, long rid) =>
        Say(answer, rid, TextId.PetRebirthFailed, done: TextId.PetReborn);

    [Handles]
    public static void OnGetPetSkillFromItemResponse(Other_GetPetSkillFromItem.response answer, long rid) =>
        Say(answer, rid, TextId.GettingSkillFailed);

    [Handles]
    public static void OnUsePetNewZfResponse(NewPet_UsePetNewZf.response answer, long rid) => Say(answer, rid);

    [Handles]
    public static void OnDelPetNewZfResponse(NewPet_DelPetNewZf.response answer, long rid) => Say(answer, rid);

    [Handles]
    public static void OnUnlockPetSkillPosResponse(NewPet_UnlockPetSkillPos.response answer, long rid) => Say(answer, rid);

    /// <summary>
    /// The answers about the collection and its photos, from here to the naming of a photo, carry
    /// no texts of their own; what is told about them is left to Say.
    /// </summary>
    [Handles]
    public static void OnUploadPetCollect(PetCollect_UploadPetCollect.response answer, long rid) => Say(answer, rid);

    [Handles]
    public static void OnUploadPetCollectFromDepot(PetCollect_UploadPetCollectFromDepot.response answer, long rid) => Say(answer, rid);

    [Handles]
    public static void OnUploadPetPhotoFromBag(PetCollect_UploadPetPhotoFromBag.response answer, long rid) => Say(answer, rid);

    [Handles]
    public static void OnUploadPetPhotoFromDepot(PetCollect_UploadPetPhotoFromDepot.response answer, long rid) => Say(answer, rid);

    [Handles]
    public static void OnUploadPetPhotoFromCollect(PetCollect_UploadPetPhotoFromCollect.response answer, long rid) => Say(answer, rid);

    [Handles]
    public static void OnChangePetPhotoPos(PetCollect_ChangePetPhotoPos.response answer, long rid) => Say(answer, rid);

    [Handles]
    public static void OnDeletePetPhoto(PetCollect_DeletePetPhoto.response answer, long rid) => Say(answer, rid);

    [Handles]
    public static void OnGetPetCollectReward(PetCollect_GetPetCollectReward.response answer, long rid) => Say(answer, rid);

    [Handles]
    public static void OnCleanPetCollectInfo(PetCollect_CleanPetCollectInfo.response answer, long rid) => Say(answer, rid);

    [Handles]
    public static void OnAddPhotoName(PetCollect_AddPhotoName.response answer, long rid) => Say(answer, rid);

    [Handles]
    public static void SendChangePetSkillPos(NewPet_ChangePetSkillPos.response answer, long rid) => Say(answer, rid);

    [Handles]
    public static void SendMMWatchSceneFly(NewPet_MMWatchSceneFly.response answer, long rid) => Say(answer, rid);

    [Handles]
    public static void SendMMWatchSceneFlyOver(NewPet_MMWatchSceneFlyOver.response answer, long rid) => Say(answer, rid);

    [Handles]
    public static void SendpetRandAttrCale(NewPet_petRandAttrCale.response answer, long rid) => Say(answer, rid);

    /// <summary>
    /// The done text is passed by name because the failure text before it is left out. It is the
    /// same ResultKept that reheating uses for its action 2.
    /// </summary>
    [Handles]
    public static void SendpetRandAttrSet(NewPet_petRandAttrSet.response answer, long rid) =>
        Say(answer, rid, done: TextId.ResultKept);

    [Handles]
    public static void SendOneKeyMMWatch(NewPet_OneKeyMMWatch.response answer, long rid) => Say(answer, rid);

    [Handles]
    public static void SendGetPetFromRecycle(NewPet_GetPetFromRecycle.response answer, long rid) => Say(answer, rid);

    [Handles]
    public static void SendAddEggGrow(NewPet_AddEggGrow.response answer, long rid) => Say(answer, rid);

    [Handles]
    public static void SendAddEggTime(NewPet_AddEggTime.response answer, long rid) => Say(answer, rid);

    /// <summary>The player sees it once he turns to that role: the answer goes out for the one that is shown.</summary>
    [Handles]
    public static void SendRandAruaRequest(NewPet_SendRandAruaRequest.request offer, long rid)
    {
        // The order matters: petIndex is looked up among the pets of the shown role, not of the
        // one found by rid, so Role.IsTold has to agree first, or the index could hit another
        // role's pet. Then the game must be in the Gaming state. If no pet has that index, the
        // offer is passed over without a word.
        if (Role.IsTold(offer, rid) && StateMachine.Instance.CurrentState is Gaming
            && Singleton<Role>.Instance.petInfos.TryGetValue(offer.petIndex, out var pet))
            OfferAura(offer, pet);
    }

    [Handles]
    public static void OnPetSkinGetUsePetSkinInfo(PetSkin_GetUsePetSkinInfo.response answer, long rid) => Say(answer, rid);

    /// <summary>
    /// An exchange has a text for either outcome, whereas the answer about eating the item, next,
    /// has none.
    /// </summary>
    [Handles]
    public static void OnExChangeMMItem(Other_ExChangeMMItem.response answer, long rid) =>
        Say(answer, rid, TextId.ExchangeFailed, done: TextId.ExchangeDone);

    [Handles]
    public static void OneatMMItem(Other_eatMMItem.response answer, long rid) => Say(answer, rid);
}
