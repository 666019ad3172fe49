/*
 * Sends the requests about pets: their skills, depots, photos, collection, skins and growth. The
 * usual path is a new request passed to AskServer or Tell with rid, but messages that depend on
 * positions in a list take another. Those pass arrays of message names to AskAfter or IsAsSeen, so
 * that a move, a removal and similar messages are weighed against the ones named. The arrays are
 * the only state kept here and are filled once when the class is initialised. SendChangePetName
 * and SendNewPetAllegiance have their own routes, through SendProtocolMsg and AskEachTime.
 */
namespace Client;

public static partial class ClientSendProtocolMsg
{
    public static void SendCatchPetByBook(long petId, long rid) => AskServer(new NewPet_CatchPetByBook.request { petId = petId }, rid);

    /// <summary>
    /// The entries are class names taken with nameof, so this holds the text
    /// NewPet_ChangePetSkillPos. They have to match the names the helpers compare, which is why the
    /// outer class is named and not its request type.
    /// </summary>
    private static readonly string[] _movesOfSkills = [nameof(NewPet_ChangePetSkillPos)];
    /// <summary>
    /// Must stay below _movesOfSkills, because static fields are initialised in textual order and
    /// spreading a field that is still null throws. The result has two entries,
    /// NewPet_ChangePetSkillPos and Pet_ForgetPetSkill; it is a copy, so it does not follow later
    /// changes to the first array.
    /// </summary>
    private static readonly string[] _changesOfSkills = [.. _movesOfSkills, nameof(Pet_ForgetPetSkill)];
    /// <summary>
    /// Shared by moving and deleting a photo, so a name added here affects both.
    /// </summary>
    private static readonly string[] _movesOfPhotos = [nameof(PetCollect_ChangePetPhotoPos)];

    public static void SendForgetPetSkill(long petIndex, long skillPos, long rid)
    {
        // The position goes into a field called skillId; it is still the place of the skill, not
        // the id that SendNewPetStudySkill sends under the same field name. The request is built
        // before the check because IsAsSeen takes it as an argument.
        var q = new Pet_ForgetPetSkill.request { petIndex = petIndex, skillId = skillPos };
        // Only moves are listed, not earlier forgets, whereas SendChangePetSkillPos lists both.
        // When the check yields false nothing is sent, and the caller is not told.
        if (IsAsSeen(_movesOfSkills, q, rid))
            Tell(q, rid);
    }

    public static void SendPetChangeStatus(long status, long petIndex, long rid) =>
        Tell(new Pet_PetChangeStatus.request { status = status, petIndex = petIndex }, rid);

    /// <summary>
    /// The level comes before the pet, the reverse of most pet methods here, and both are longs.
    /// </summary>
    public static void SendNewPetOneKeyLevelUp(long level, long petIndex, long rid) =>
        Tell(new NewPet_NewPetOneKeyLevelUp.request { level = level, petIndex = petIndex }, rid);

    public static void SendNewPetLock(long petIndex, long rid) => Tell(new NewPet_NewPetLock.request { petIndex = petIndex }, rid);
    public static void SendDropPet(long petIndex, long rid) => Tell(new Pet_DropPet.request { petIndex = petIndex }, rid);

    public static void SendHandlePet(long petIndex, long action, long extra, long rid) =>
        Tell(new Pet_HandlePet.request { petIndex = petIndex, action = action, extra = extra }, rid);

    /// <summary>
    /// isAll stands after rid, so rid is not the last argument as it is elsewhere.
    /// SendGetNewPetDepotInfo follows the same order.
    /// </summary>
    public static void SendGetPetDepotByPage(long page, long rid, bool isAll) =>
        AskServer(new Pet_GetPetDepotByPage.request { page = page, isAll = isAll }, rid);
    public static void SendGetPetPublicDepotByPage(long page, long rid) =>
        AskServer(new Pet_GetPetPublicDepotByPage.request { page = page }, rid);

    public static void SendGetNewPetDepotInfo(long page, bool isPublic, long rid, bool isAll) =>
        AskServer(new NewPet_GetNewPetDepotInfo.request { page = page, isPublic = isPublic, isAll = isAll }, rid);

    /// <summary>
    /// isTrue does not become part of the request; it is passed on as the session argument.
    /// isEachTime is left out, so unlike SendItemUse this call relies on its default.
    /// </summary>
    public static void SendChangePetName(long petIndex, string n, bool isTrue, long rid) =>
        SendProtocolMsg(new Pet_ChangePetName.request { petIndex = petIndex, petName = n }, session: isTrue, rid: rid);

    public static void SendPetSaveInfo(long type, long petIndex, long extra, long rid) =>
        Tell(new Pet_SaveInfo.request { extra = extra, type = type, petIndex = petIndex }, rid);

    public static void SendPetUpStar(long petIndex, long rid) => AskServer(new Pet_petUpStar.request { petIndex = petIndex }, rid);

    public static void SendNewPetReHeating(
        long petIndex, long times, long action, long reHeatingSaveIndex, long fullReheatPayMode, long rid,
        bool isSaveAruaFlg, List<long>? delPetList)
    {
        // Built in two steps because the list of pets is optional, while the other fields are
        // always set from the arguments.
        var q = new Pet_newPetReHeating.request
        {
            petIndex = petIndex,
            times = times,
            action = action,
            reHeatingSaveIndex = reHeatingSaveIndex,
            fullReheatPayMode = fullReheatPayMode,
            isSaveAruaFlg = isSaveAruaFlg,
        };
        // With null the request keeps whatever value it gives delPetList itself, instead of having
        // it overwritten. An empty list is not null and is assigned.
        if (delPetList != null) q.delPetList = delPetList;
        AskServer(q, rid);
    }

    public static void SendNewPetStudySkill(long petIndex, long skillId, long skillLevel, long npcId, long rid) =>
        AskServer(new Pet_NewPetStudySkill.request { petIndex = petIndex, skillId = skillId, skillLevel = skillLevel, npcId = npcId }, rid);

    /// <summary>
    /// The index is that of the depot entry, sent as depotPetIndex, and not the petIndex that
    /// SendNewPetDepotSave takes.
    /// </summary>
    public static void SendNewPetDepotGet(long petDepotIndex, bool isPublic, long rid) =>
        AskServer(new Pet_NewPetDepotGet.request { depotPetIndex = petDepotIndex, isPublic = isPublic }, rid);

    /// <summary>
    /// Names the pet by uniqueIndex plus page, whereas SendSavePetToNewDepot, the opposite
    /// direction, names it by petIndex.
    /// </summary>
    public static void SendGetPetFromNewDepot(long page, bool isPublic, long uniqueIndex, long rid) =>
        AskServer(new NewPet_GetPetFromNewDepot.request { page = page, isPublic = isPublic, uniqueIndex = uniqueIndex }, rid);

    /// <summary>
    /// Goes through AskEachTime rather than AskServer, so swapping the helper for the common one
    /// would change how repeated calls are treated.
    /// </summary>
    public static void SendNewPetAllegiance(long petIndex, long action, long rid) =>
        AskEachTime(new Pet_NewPetAllegiance.request { petIndex = petIndex, action = action }, rid);

    public static void SendNewPetDepotUnlock(bool isPublic, long rid) =>
        AskServer(new Pet_NewPetDepotUnlock.request { isPublic = isPublic }, rid);

    public static void SendNewPetDepotSave(long petIndex, long page, bool isPublic, long rid) =>
        AskServer(new Pet_NewPetDepotSave.request { petIndex = petIndex, page = page, isPublic = isPublic }, rid);

    public static void SendSavePetToNewDepot(long petIndex, long page, bool isPublic, long rid) =>
        AskServer(new NewPet_SavePetToNewDepot.request { page = page, isPublic = isPublic, petIndex = petIndex }, rid);

    public static void SendFastTransPet(long petIndex, long mmIndex, long rid) =>
        AskServer(new Other_FastTransPet.request { petIndex = petIndex, mmIndex = mmIndex }, rid);

    public static void SendGetPetSkillFromItem(long petIndex, long itemIndex, long skillBattleId, long rid) =>
        AskServer(new Other_GetPetSkillFromItem.request { petIndex = petIndex, itemIndex = itemIndex, skillBattleId = skillBattleId }, rid);

    public static void SendUsePetNewZf(long petIndex, long itemIndex, long rid) =>
        AskServer(new NewPet_UsePetNewZf.request { petIndex = petIndex, itemIndex = itemIndex }, rid);

    /// <summary>
    /// Removal is addressed by uniqueIndex, while SendUsePetNewZf takes the itemIndex of an item,
    /// so the index used for one does not serve for the other.
    /// </summary>
    public static void SendDelPetNewZf(long petIndex, long uniqueIndex, long rid) =>
        AskServer(new NewPet_DelPetNewZf.request { petIndex = petIndex, uniqueIndex = uniqueIndex }, rid);

    /// <summary>
    /// The target position is the first argument and the pet the third, and all are longs. The
    /// wider array ties a move both to other moves and to forgotten skills, since either message
    /// changes the skills that the position refers to.
    /// </summary>
    public static void SendChangePetSkillPos(long toPos, long skillIndex, long petIndex, long rid) =>
        AskAfter(_changesOfSkills, new NewPet_ChangePetSkillPos.request { toPos = toPos, skillIndex = skillIndex, petIndex = petIndex },
            rid);

    public static void SendUnlockPetSkillPos(long petIndex, long rid) =>
        AskServer(new NewPet_UnlockPetSkillPos.request { petIndex = petIndex }, rid);
    public static void SendMMWatchSceneFly(long petIndex, long rid) =>
        AskServer(new NewPet_MMWatchSceneFly.request { petIndex = petIndex }, rid);
    public static void SendMMWatchSceneFlyOver(long petIndex, long rid) =>
        AskServer(new NewPet_MMWatchSceneFlyOver.request { petIndex = petIndex }, rid);
    public static void SendpetRandAttrGetRecord(long petIndex, long rid) =>
        AskServer(new NewPet_petRandAttrGetRecord.request { petIndex = petIndex }, rid);
    public static void SendpetRandAttrCale(long petIndex, long rid) =>
        AskServer(new NewPet_petRandAttrCale.request { petIndex = petIndex }, rid);

    /// <summary>
    /// _freeSave follows rid in the signature, yet it is sent in the request as freeSave.
    /// </summary>
    public static void SendpetRandAttrSet(long petIndex, long recordIndex, long rid, bool _freeSave) =>
        AskServer(new NewPet_petRandAttrSet.request { petIndex = petIndex, recordIndex = recordIndex, freeSave = _freeSave }, rid);

    public static void SendGetPetCollectList(long rid) => AskServer(new PetCollect_GetPetCollectList.request(), rid);
    public static void SendUploadPetCollect(long petIndex, long rid) =>
        AskServer(new PetCollect_UploadPetCollect.request { petIndex = petIndex }, rid);
    public static void SendUploadPetCollectFromDepot(long uniqueIndex, long rid) =>
        AskServer(new PetCollect_UploadPetCollectFromDepot.request { uniqueIndex = uniqueIndex }, rid);
    /// <summary>
    /// With rid alone this asks for the photo list.
    /// </summary>
    public static void SendGetPetPhotoList(long rid) => AskServer(new PetCollect_GetPetPhotoList.request(), rid);
    /// <summary>
    /// With three arguments the same method name sends an upload from the bag instead, placing the
    /// pet petIndex at pos. SendGetPetPhotoList(4, 2, 9) uploads pet 4 to position 2 with 9 as rid.
    /// </summary>
    public static void SendGetPetPhotoList(long petIndex, long pos, long rid) =>
        AskServer(new PetCollect_UploadPetPhotoFromBag.request { petIndex = petIndex, pos = pos }, rid);

    public static void SendUploadPetPhotoFromDepot(long uniqueIndex, long pos, long rid) =>
        AskServer(new PetCollect_UploadPetPhotoFromDepot.request { uniqueIndex = uniqueIndex, pos = pos }, rid);

    public static void SendUploadPetPhotoFromCollect(long petId, long rid) =>
        AskServer(new PetCollect_UploadPetPhotoFromCollect.request { petId = petId }, rid);
    public static void SendChangePetPhotoPos(long rePos, long toPos, long rid) =>
        AskAfter(_movesOfPhotos, new PetCollect_ChangePetPhotoPos.request { rePos = rePos, toPos = toPos }, rid);
    /// <summary>
    /// Checked against photo moves but not against other deletions, as DeletePetPhoto is not in the
    /// array.
    /// </summary>
    public static void SendDeletePetPhoto(long pos, long rid) =>
        AskAfter(_movesOfPhotos, new PetCollect_DeletePetPhoto.request { pos = pos }, rid);
    public static void SendGetPetCollectReward(long type, long scId, long rid) =>
        AskServer(new PetCollect_GetPetCollectReward.request { type = type, scId = scId }, rid);
    public static void SendGetPetCollectRewardList(long type, long rid) =>
        AskServer(new PetCollect_GetPetCollectRewardList.request { type = type }, rid);
    public static void SendCleanPetCollectInfo(long petId, bool isAll, long rid) =>
        AskServer(new PetCollect_CleanPetCollectInfo.request { petId = petId, isAll = isAll }, rid);
    public static void SendAddPhotoName(string name, long rid) => AskServer(new PetCollect_AddPhotoName.request { name = name }, rid);

    /// <summary>
    /// The list names this very message, so one exchange is related to other exchanges. The four
    /// amounts are sent together in one request, and an element that is not wanted is still sent,
    /// for example as 0.
    /// </summary>
    public static void SendExChangeMMItem(long earthNum, long warterNum, long fireNum, long windNum, long rid) =>
        AskAfter([nameof(Other_ExChangeMMItem)],
            new Other_ExChangeMMItem.request { earthNum = earthNum, warterNum = warterNum, fireNum = fireNum, windNum = windNum }, rid);

    /// <summary>
    /// The entries are of a type nested in this request, so a list made for another message cannot
    /// be passed. Null is accepted and stays null.
    /// </summary>
    public static void SendeatMMItem(List<Other_eatMMItem.request.mmitemIndex>? itemIndexList, long petIndex, long eatType, long rid) =>
        AskServer(new Other_eatMMItem.request { itemIndexList = itemIndexList, petIndex = petIndex, eatType = eatType }, rid);

    public static void SendWarpToExChangeMMItem(long rid) => AskServer(new Other_WarpToExChangeMMItem.request(), rid);

    public static void SendPetFusion(long mainPetIndex, long subPetIndex, long subExPetIndex, long rid) =>
        AskServer(new Pet_PetFusion.request { mainPetIndex = mainPetIndex, subPetIndex = subPetIndex, subExPetIndex = subExPetIndex }, rid);

    public static void SendOneKeyMMWatch(long petIndex, long costIndex, long rid) =>
        AskServer(new NewPet_OneKeyMMWatch.request { petIndex = petIndex, costIndex = costIndex }, rid);

    public static void SendGetPetRecycleInfo(long beginIndex, long lastIndex, long rid) =>
        AskServer(new NewPet_GetPetRecycleInfo.request { beginIndex = beginIndex, lastIndex = lastIndex }, rid);

    public static void SendGetPetFromRecycle(long uniqueIndex, long rid) =>
        AskServer(new NewPet_GetPetFromRecycle.request { uniqueIndex = uniqueIndex }, rid);
    public static void SendAddEggGrow(long petIndex, long mItemId, long rid) =>
        AskServer(new NewPet_AddEggGrow.request { petIndex = petIndex, mItemId = mItemId }, rid);
    public static void SendAddEggTime(long petIndex, long rid) => AskServer(new NewPet_AddEggTime.request { petIndex = petIndex }, rid);
    public static void SendHandleRandArua(long petIndex, bool cancle, long rid) =>
        AskServer(new NewPet_HandleRandArua.request { petIndex = petIndex, cancle = cancle }, rid);

    /// <summary>
    /// pcRid is used twice: as a field of the request and as the rid for AskServer. skinID goes out
    /// as skinIndex, and the remove and extract methods below do the same.
    /// </summary>
    public static void SendUsePetSkin(long petID, long skinID, long pcRid) =>
        AskServer(new PetSkin_GetUsePetSkinInfo.request { petID = petID, skinIndex = skinID, pcRid = pcRid }, pcRid);

    public static void SendRemovePetSkin(long petID, long skinID, long pcRid) =>
        AskServer(new PetSkin_RemovePetSkin.request { petID = petID, skinIndex = skinID, pcRid = pcRid }, pcRid);

    public static void SendExtractPetSkin(long petID, long skinID, long pcRid) =>
        AskServer(new PetSkin_ExtractPetSkin.request { petID = petID, skinIndex = skinID, pcRid = pcRid }, pcRid);

    /// <summary>
    /// The first argument is the role whose pet is looked at, sent as targetRid; ownRid goes to
    /// AskServer. The index is called itemIndex here although the request is for a pet.
    /// </summary>
    public static void SendGetRolePetInfo(long rid, long itemIndex, long ownRid) =>
        AskServer(new NewRole_GetRolePet.request { targetRid = rid, index = itemIndex }, ownRid);
}
